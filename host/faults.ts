/**
 * How a call of the phone app can go wrong: it throws, answers with half a text or with nothing, does what it was
 * asked but the answer gets lost, or refuses with a word.
 */
export type Fault = 'throw' | 'garbage' | 'silent' | 'lost' | (string & {})

interface Plan {
  fault: Fault
  /** That many calls go well before. */
  after: number
  /** That many calls go wrong then. */
  times: number
}

type Call = (...given: never[]) => unknown

/** Holds the page as a slow phone does: its calls answer at once or not at all. */
function wait(ms: number): void {
  const until = performance.now() + ms
  while (performance.now() < until);
}

/** The one place from which every call of the phone's objects can be made to fail or to take its time. */
export function faults() {
  const plans = new Map<string, Plan>()
  const calls: string[] = []
  let delay = 0

  const due = (name: string): Fault | null => {
    const plan = plans.get(name)
    if (!plan) return null
    if (plan.after > 0) plan.after--
    else if (plan.times > 0) {
      plan.times--
      return plan.fault
    }
    return null
  }

  const around =
    (name: string, call: Call, refusal: (word: string) => unknown) =>
    (...given: never[]): unknown => {
      calls.push(name)
      wait(delay)
      const fault = due(name)
      if (fault === 'lost') call(...given)
      if (fault === 'throw' || fault === 'lost') throw new Error('the phone failed')
      if (fault === 'garbage') return '{"half'
      if (fault === 'silent') return undefined
      return fault ? refusal(fault) : call(...given)
    }

  return {
    /** The names of all calls so far. */
    calls,
    /** The same object, whose calls can fail; `refusal` is how it says no. */
    wrap: <Host extends object>(host: Host, refusal: (word: string) => unknown = () => false): Host =>
      Object.fromEntries(
        Object.entries(host).map(([name, call]) => [name, around(name, call as Call, refusal)]),
      ) as Host,
    /** Lets a call fail from now on, or a few times after some that go well. */
    fail(name: string, fault: Fault = 'refused', { after = 0, times = Number.POSITIVE_INFINITY } = {}): void {
      plans.set(name, { fault, after, times })
    },
    /** Lets every call take that many milliseconds. */
    late(ms: number): void {
      delay = ms
    },
    sound(): void {
      plans.clear()
      delay = 0
    },
  }
}
