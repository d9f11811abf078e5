/**
 * Lets seeded pets live with careful, average and absent owners in every difficulty, and prints how they fared.
 * Run it with `npm run lives`, or `npm run lives -- 300` for that many pets of each kind.
 */
import { fork } from 'node:child_process'
import { rollSpecies } from '../src/art/rarity'
import { SPECIES } from '../src/art/species'
import { offlineSim } from '../src/care/rules/catch-up'
import * as eggs from '../src/care/rules/eggs'
import { petActivityRunning, sleepPet } from '../src/care/rules/energy'
import { tell } from '../src/care/rules/events'
import * as family from '../src/care/rules/family'
import { grim } from '../src/care/rules/farewell'
import { Nutrition } from '../src/care/rules/nutrition'
import { newPet } from '../src/care/rules/pet'
import * as petIndex from '../src/care/rules/pet-index'
import { addBond } from '../src/care/rules/purse'
import { gameIsOpen, simTick } from '../src/care/rules/simulation'
import * as trip from '../src/care/rules/trip'
import { clamp } from '../src/core/numbers'
import { draw, pick, rnd, withRandom } from '../src/core/random'
import { mulberry32 } from '../src/core/seeded'
import { DAY, HOUR } from '../src/core/time'
import { ITEMS } from '../src/economy/items'
import * as ownership from '../src/economy/ownership'
import { type ModeId, S, setState } from '../src/state/game-state'
import { defaultState } from '../src/state/load'
import type { PetRecord, Stage } from '../src/state/records'
import { save } from '../src/state/save'
import { saveStore } from '../src/state/save-port'
import * as schema from '../src/state/schema'

/**
 * Each life also ends early with the pet; this only limits how many days of visits are tried.
 */
const DAYS = 60
/**
 * Months count from zero, so this is 2 March 2026, 16:00 local time. The days in `live` are
 * counted from the same date.
 */
const START = new Date(2026, 2, 2, 16).getTime()

interface Owner {
  /** When they look in: hour of the day, minutes, and how likely they do. */
  visits: [hour: number, minutes: number, chance: number][]
  /** Below this a need is looked after. */
  cares: number
  /** The part of a visit that may pass with other things before they look at the pet, unless the shadow comes. */
  dawdles: number
  /** How often there is medicine at hand when it is needed. */
  medicine: number
  /** Whether they choose food by taste and weight, and put the pet to bed. */
  knows: boolean
}

const OWNERS: Record<string, Owner> = {
  careful: {
    visits: [
      [7, 5, 0.95],
      [13.5, 6, 0.9],
      [17, 10, 0.95],
      [20, 6, 0.95],
    ],
    cares: 75,
    dawdles: 0.1,
    medicine: 1,
    knows: true,
  },
  average: {
    visits: [
      [7.3, 3, 0.4],
      [17.5, 30, 0.8],
    ],
    cares: 55,
    dawdles: 0.8,
    medicine: 1,
    knows: false,
  },
  absent: { visits: [[18, 5, 0.25]], cares: 40, dawdles: 0.5, medicine: 0.3, knows: false },
}

/**
 * `live` starts every figure at a neutral value. Events and visits fill some while the pet lives;
 * mistakes, weight, bond and form are read from the pet at the end.
 */
interface Life {
  /**
   * Age in days when a visit first saw the stage, which can be later than the pet reached it.
   */
  stages: Partial<Record<Stage, number>>
  sick: number
  mistakes: number
  shadows: number
  /** Age at death and what was wrong, when the pet died. */
  died?: { days: number; why: string }
  weight: number
  bond: number
  form: string
  /**
   * Coins spent on care, not coins owned.
   */
  coins: number
}

/**
 * Milliseconds, moved only by `visit` and `live`. Whatever asks for the current time gets this
 * value once `prepare` has run.
 */
let time = START
/**
 * Keeps the real constructor, since `prepare` replaces the global one.
 */
const Clock = Date

/** The whole game reads its time from a clock that this script sets. */
class SetClock extends Clock {
  /**
   * Without an argument the set time is used; a given timestamp passes through unchanged.
   */
  constructor(...given: [] | [number]) {
    super(...((given.length ? given : [time]) as [number]))
  }
  static override now = () => time
}

/**
 * The hooks filled in `prepare` compare this with the clock at each call, so a change takes effect
 * at once.
 */
let playingUntil = 0
let life: Life
/**
 * Noted when a shadow comes and read when the pet dies, because the death event is recorded with
 * the reason seen at that earlier moment.
 */
let wrong = ''

/**
 * Has to run once, before the first `live`. The listener stays for all lives and writes into
 * whichever one `life` points to.
 */
function prepare(): void {
  globalThis.Date = SetClock as DateConstructor
  for (const { install } of [schema, ownership, family, eggs, petIndex, trip]) install()
  // Nothing is stored, and every save succeeds
  globalThis.localStorage = { getItem: () => null } as never
  saveStore.write.layer(() => () => true)
  gameIsOpen.fill(() => time < playingUntil)
  petActivityRunning.fill(() => time < playingUntil)
  tell.on(event => {
    if (event.what === 'shadow-came') {
      const { pet } = event
      life.shadows++
      // With health left, the illness has simply lasted too long. At zero health the causes are
      // joined: a sick pet with `sat` at 0 gives "ill and hungry".
      wrong =
        pet.hp > 0 ? 'long ill' : [pet.sick && 'ill', pet.sat <= 0 && 'hungry'].filter(Boolean).join(' and ')
    }
    if (event.what === 'died') life.died = { days: (time - event.pet.born) / DAY, why: wrong }
  })
}

const pay = (item: string) => {
  life.coins += ITEMS[item].pr ?? 0
}

/**
 * An owner who doesn't know better picks from all foods but magic. One who does drops the disliked
 * ones, then takes light food for a pet above its target weight and the other foods for the rest.
 */
function chooseFood(pet: PetRecord, { knows }: Owner): string {
  const foods = Nutrition.foods().filter(id => id !== 'magic')
  if (!knows) return pick(foods)
  const liked = foods.filter(id => Nutrition.preference(pet, id) !== 'dislike')
  // Light means more than two points of `sat` for each point of `wt`: 30 to 10 is light, 20 to 10
  // is not.
  const light = (id: string) => (ITEMS[id].sat ?? 0) > 2 * (ITEMS[id].wt ?? 0)
  const heavy = pet.weight > Nutrition.targetWeight(pet)
  return pick(liked.filter(id => light(id) === heavy))
}

function eat(pet: PetRecord, owner: Owner): void {
  const food = chooseFood(pet, owner)
  // The plan is made before the meal changes the pet, and the same plan then feeds it and sets the
  // bond.
  const plan = Nutrition.planMeal(pet, food, ITEMS[food], {
    speciesFavorite: SPECIES[pet.species].fav === food,
  })
  pay(food)
  Nutrition.applyMeal(pet, food, ITEMS[food], { plan })
  addBond(pet, plan.bondDelta)
}

function heal(pet: PetRecord): void {
  pay('med')
  Object.assign(pet, { sick: false, sickSince: 0, hp: clamp(pet.hp + 35, 0, 100) })
  pet.nutrition!.nauseaLevel = 0
  addBond(pet, 3)
}

function wash(pet: PetRecord): void {
  pay('soap')
  pet.cle = 100
  addBond(pet, 2)
}

function play(pet: PetRecord): void {
  // For these 80 seconds `care` does nothing else, and the simulation is told that a game is open.
  playingUntil = time + 80_000
  pet.ene = clamp(pet.ene - 3, 0, 100)
  pet.joy = clamp(pet.joy + 12, 0, 100)
  pet.weight = clamp(pet.weight - 16, 600, 4000)
  addBond(pet, 2)
}

function stroke(pet: PetRecord): void {
  pet.joy = clamp(pet.joy + 0.8, 0, 100)
  addBond(pet, 0.6)
}

/** The one thing this owner does next. */
function care(pet: PetRecord, owner: Owner, medicine: boolean): void {
  if (time < playingUntil) return
  // The order is the priority. Medicine and cleaning up come before the check for sleep, so a
  // sleeping pet still gets those two but is not fed, washed or played with.
  if (medicine && (pet.sick || grim || (owner.knows && pet.nutrition!.nauseaLevel > 1))) heal(pet)
  else if (pet.poops.length) {
    // One per call, so three of them take three turns of care.
    pet.poops.pop()
    pet.cle = clamp(pet.cle + 8, 0, 100)
  } else if (pet.sleeping) return
  else if (pet.sat < owner.cares) eat(pet, owner)
  else if (pet.cle < owner.cares) wash(pet)
  else if (pet.ene > 25 && (pet.joy < owner.cares || pet.chubby || draw() < 0.02)) play(pet)
  else if (draw() < 0.3) stroke(pet)
}

/**
 * Kept between visits, so that an illness lasting over several of them counts once.
 */
let wasSick = false

/** Writes down what the owner can see now. */
function watch({ sick, stage, born }: PetRecord): void {
  if (sick && !wasSick) life.sick++
  wasSick = sick
  // Only the first sighting is kept.
  life.stages[stage] ??= (time - born) / DAY
}

/**
 * Lets the simulation catch up to the moment of the visit, then runs it second by second with the
 * owner present. The caller has to set the clock beforehand.
 */
function visit(owner: Owner, minutes: number): void {
  const medicine = draw() < owner.medicine
  // For the average owner's 30 minutes this can be up to 0.8 of 1800 seconds, so 1440 seconds may
  // pass before any care.
  const dawdling = minutes * 60 * rnd(0, owner.dawdles)
  offlineSim()
  save()
  for (let second = 0; second < minutes * 60 && S.pets.length; second++) {
    time += 1000
    simTick()
    const [pet] = S.pets
    // The tick itself can take the pet away, after the loop's condition was checked.
    if (!pet) break
    watch(pet)
    // Care comes at seconds 9, 19, 29 and so on: at most 60 times in ten minutes.
    if ((second > dawdling || grim) && second % 10 === 9) care(pet, owner, medicine)
  }
  playingUntil = 0
  const [pet] = S.pets
  // This reads the set clock, after the visit. One of six minutes that began at 19:50 ends at
  // 19:56, too early for bed.
  if (pet && owner.knows && new Date().getHours() >= 20) sleepPet(pet)
  save()
}

function live(mode: ModeId, owner: Owner): Life {
  // The clock goes back before the state and the pet are made, so that nothing of the new life is
  // dated by the last one.
  time = START
  setState(Object.assign(defaultState(), { onboarded: true, mode }))
  life = { stages: {}, sick: 0, mistakes: 0, shadows: 0, weight: 0, bond: 1, form: '', coins: 0 }
  wasSick = false
  // Held here because the final figures are still needed when the pet is no longer in `S.pets`.
  const pet = newPet(rollSpecies('normal'))
  S.pets.push(pet)
  visit(owner, 15)
  time += 2 * HOUR
  visit(owner, 10)
  for (let day = 1; day <= DAYS; day++) {
    for (const [hour, minutes, chance] of owner.visits) {
      if (draw() >= chance || !S.pets.length) continue
      // The clock is set, not advanced, so an owner's visits must be in order and far enough apart
      // not to overlap. Hour 13.5 with a shift of 0.25 is minute 825, or 13:45; day 60 runs over
      // into 1 May.
      time = new Clock(2026, 2, 2 + day, 0, (hour + rnd(-0.5, 0.5)) * 60).getTime()
      visit(owner, minutes)
    }
  }
  if (grim) {
    // The next life starts without this one's shadow.
    S.pets = []
    simTick()
  }
  return Object.assign(life, {
    mistakes: pet.mistakes,
    weight: pet.weight,
    bond: pet.bondLvl,
    form: pet.form,
  })
}

const mean = (numbers: number[], digits = 1) =>
  (numbers.reduce((sum, value) => sum + value, 0) / numbers.length).toFixed(digits)

type Row = Record<string, string>

function summary(lives: Life[]): Row {
  const of = (value: (life: Life) => number, digits?: number) => mean(lives.map(value), digits)
  // Lives in which the stage was never seen are left out of the mean instead of counting as zero.
  const firstSeen = (stage: Stage) => mean(lives.flatMap(({ stages }) => stages[stage] ?? []))
  // Each life counts as 100 or 0, so the mean is a percentage: three of four give 75.
  const share = (form: string) => of(life => (life.form === form ? 100 : 0), 0)
  const dead = lives.flatMap(({ died }) => died ?? [])
  const causes = [...new Set(dead.map(({ why }) => why))]
  return {
    'kid/teen/adult on day': (['kid', 'teen', 'adult'] as const).map(firstSeen).join('/'),
    'shiny/normal/grumpy %': ['shiny', 'normal', 'grumpy'].map(share).join('/'),
    ill: of(({ sick }) => sick),
    mistakes: of(({ mistakes }) => mistakes),
    shadows: of(({ shadows }) => shadows),
    'dead %': of(({ died }) => (died ? 100 : 0), 0),
    'on day': dead.length ? mean(dead.map(({ days }) => days)) : '–',
    grams: of(({ weight }) => weight, 0),
    bond: of(({ bond }) => bond),
    'coins a day': of(({ coins, died }) => coins / (died?.days ?? DAYS), 0),
    'what they died of': causes.map(why => `${why} ${dead.filter(one => one.why === why).length}`).join(', '),
  }
}

/**
 * Column widths come from the longest cell, so each line needs as many cells as the first.
 */
function print(table: string[][]): void {
  const widths = table[0].map((_, column) => Math.max(...table.map(line => line[column].length)))
  for (const line of table) console.log(line.map((cell, i) => cell.padEnd(widths[i] + 2)).join(''))
}

/**
 * A child process gets all three words. In the parent the first word is the number of pets, which
 * is read from `process.argv` again below.
 */
const [mode, kind, count] = process.argv.slice(2)

/** Every kind of owner in every difficulty lives in a process of its own. */
const inOwnProcess = (...args: string[]) =>
  new Promise<Row>(resolve => {
    // The clock, the state and the current life are shared by a whole process, so kinds can only
    // run side by side in separate ones.
    fork(import.meta.filename, args).on('message', resolve)
  })

// Only a process started with a message channel, as `fork` does, has `send`; this tells child from
// parent.
if (process.send) {
  prepare()
  // Seeds run from 0 in every kind, so all kinds start from the same random sequences and a run
  // can be repeated.
  const lives = Array.from({ length: Number(count) }, (_, seed) =>
    withRandom(mulberry32(seed), () => live(mode as ModeId, OWNERS[kind])),
  )
  process.send(summary(lives))
} else {
  const kinds = ['easy', 'standard', 'hard'].flatMap(mode => Object.keys(OWNERS).map(kind => [mode, kind]))
  // The results keep the order of `kinds`, whichever process ends first, so the labels below fit
  // their rows.
  const rows = await Promise.all(kinds.map(names => inOwnProcess(...names, process.argv[2] ?? '100')))
  print([
    ['', ...Object.keys(rows[0])],
    ...rows.map((row, i) => [kinds[i].join(', '), ...Object.values(row)]),
  ])
}
