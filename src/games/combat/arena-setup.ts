/*
 * Draws the pages that come before an arena fight and leads from them to its start. `setup` offers
 * the ways to an opponent; some begin at once, others first show a page of pets through `pickOne`
 * or ask for a visit code. They end in the engine's `begin`, in `beginTeam` or in `beginBoss`.
 * Every page replaces the content of `root` and binds its own buttons, while `choice` carries
 * league and team mode from one page to the next.
 */
import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { SPECIES, SPECIES_IDS } from '../../art/species'
import { sfx } from '../../audio/sound'
import { isIll, symptom } from '../../care/rules/illness'
import { esc, h } from '../../core/dom'
import { type Pair, t, tx } from '../../core/texts'
import { markOf } from '../../economy/gifts'
import { parseVisit, type VisitCode } from '../../multi/visit-codes'
import { askForCode } from '../../shell/codes'
import { fitPortrait } from '../../shell/portrait-frame'
import { setCross } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { type ArenaRun, engineOf } from './arena-engine'
import { type Opponent, randomOpponent, secondPlayer } from './arena-fight'
import { beginBoss, beginTeam } from './arena-start'
import { freshLeagues, leagueOf } from './league'
import './arena.css'

/** What was chosen last holds until the page is loaded anew. */
export const choice = { open: false, team: false }

const TEXTS = {
  title: { de: 'Gegner wählen', en: 'Choose opponent' },
  capped: { de: 'Liga: Gedeckelt', en: 'League: Capped' },
  cappedSays: { de: 'Faire Stufe, Abstand gekappt', en: 'Fair level, gap capped' },
  open: { de: 'Liga: Offen', en: 'League: Open' },
  openSays: { de: 'Volle Stufe zählt, kein Deckel', en: 'Full level counts, no cap' },
  team: { de: 'Team-Kampf (2 gegen 2)', en: 'Team battle (2 vs 2)' },
  ai: { de: 'Zufalls-Gegner (KI)', en: 'Random opponent (AI)' },
  hot: { de: '2. Spieler am Handy', en: '2nd player on phone' },
  code: { de: 'Tier per Besuchs-Code', en: 'Pet via visit code' },
  boss: { de: 'Boss-Tandem', en: 'Boss Tandem' },
  pick2: { de: 'Spieler 2: Wähle dein Tier!', en: 'Player 2: pick your pet!' },
  pickTeam: { de: 'Wähle dein zweites Team-Tier!', en: 'Pick your second team pet!' },
  pickBoss: { de: 'Wähle dein zweites Tier', en: 'Pick your second pet' },
  ally: { de: 'Zufalls-Verbündeter', en: 'Random ally' },
  used: { de: 'Dieses Geschenk wurde schon ausgepackt!', en: 'This gift was already unpacked!' },
  bad: { de: 'Diesen Code versteht niemand hier…', en: 'Nobody here understands this code…' },
} satisfies Record<string, Pair>

const record = (w: number, l: number) =>
  tx({ de: `${w} Siege · ${l} Niederlagen`, en: `${w} wins · ${l} losses` })

/**
 * Species and stage are enough for a picture, so a pet that has no record can be drawn too.
 */
type Looks = Pick<PetRecord, 'species' | 'stage'> & Partial<Pick<PetRecord, 'acc' | 'gold' | 'form'>>

const portrait = ({ species, stage, acc, gold, form }: Looks, emotion: string, uid: string) =>
  petSVG({ species, stage, acc, gold, form, emotion, uid })

const fitAll = (root: ParentNode) => {
  // A tile may hold a mere icon, as the random ally's does; what has no `.pet-emote` inside is
  // left alone.
  for (const svg of root.querySelectorAll<SVGSVGElement>('.arena-portrait > svg:has(.pet-emote)'))
    fitPortrait(svg)
}

/**
 * `pressed` has three states: left out, the row is a plain button; true or false make it a switch
 * that tells its state to screen readers. Both texts go in as markup, unescaped.
 */
const row = (id: string, icon: string, text: Pair, more = '', pressed?: boolean) =>
  `<button type="button" class="rowbtn${pressed ? ' on' : ''}" data-arena="${id}"${pressed === undefined ? '' : ` aria-pressed="${pressed}"`}>
    ${ic(icon)}<span>${tx(text)}${pressed ? ' ✓' : ''}${more && `<small>${more}</small>`}</span></button>`

function leagueRow(): string {
  // Before the first league fight there is no record yet; a fresh one is shown in its place and
  // not stored.
  const { w, l } = (S.arenaLiga ?? freshLeagues())[leagueOf(choice.open)]
  const [name, says] = choice.open ? [TEXTS.open, TEXTS.openSays] : [TEXTS.capped, TEXTS.cappedSays]
  return row('league', 'trophy', name, `${tx(says)} · ${record(w, l)}`)
}

/** The player chooses whom to fight, and for which league. */
export function setup(run: ArenaRun, root: HTMLElement): void {
  // Without an active pet the page still needs somebody to show.
  const pet = activePet() ?? { species: 'mopsi', stage: 'kid' as const }
  root.innerHTML = `<section class="arena-page arena-setup"><div class="arena-portrait">${portrait(pet, 'excited', 'arset')}</div>
    <div class="arena-choices"><h2>${tx(TEXTS.title)}</h2>${leagueRow()}${row('team', 'handshake', TEXTS.team, '', choice.team)}
    ${row('ai', 'dice', TEXTS.ai)}${row('hot', 'twopeople', TEXTS.hot)}${row('code', 'mailcode', TEXTS.code)}
    ${row('boss', 'crown', TEXTS.boss)}</div></section>`
  fitAll(root)
  // Redrawing throws away the button that was just pressed, so the focus is put on its successor;
  // keyboard users would otherwise lose their place. The switch `open` sits on the row with the id
  // `league`, hence the translation.
  const flip = (name: keyof typeof choice) => {
    choice[name] = !choice[name]
    setup(run, root)
    root.querySelector<HTMLElement>(`[data-arena="${name === 'open' ? 'league' : name}"]`)?.focus()
  }
  // The keys have to match the ids given to `row` above, as a click looks its way up by
  // `data-arena` without a check.
  const ways: Record<string, () => void> = {
    league: () => flip('open'),
    team: () => flip('team'),
    ai: () => meetComputer(run, root),
    hot: () => pickSecondPlayer(run, root),
    code: () => enterCode(run, root),
    boss: () => pickForBoss(run, root),
  }
  for (const button of root.querySelectorAll<HTMLElement>('[data-arena]')) {
    button.onclick = () => {
      sfx('pop')
      ways[button.dataset.arena!]()
    }
  }
}

/**
 * The one way that heeds `choice.team`: a second player or a visit code begins a fight of one
 * against one. The second opponent is drawn by chance only for a team.
 */
function meetComputer(run: ArenaRun, root: HTMLElement): void {
  const engine = engineOf(run)
  const first = randomOpponent(engine.random)
  if (choice.team) pickTeam(run, root, [first, randomOpponent(engine.random)])
  else engine.begin(run, root, first)
}

interface Tile {
  /**
   * Markup that goes into the page as it is, unlike `name`, which is plain text and gets escaped.
   */
  picture: string
  name: string
  /** What an ill pet says: it rests. */
  ill?: string
  /**
   * Called on a click, which a tile with a text in `ill` can't get, being disabled.
   */
  choose(): void
}

/** A page of pets, one of which is chosen. */
function pickOne(root: HTMLElement, title: Pair, tiles: readonly Tile[]): void {
  // The tile's index is written into its button and leads the click back to the same entry of
  // `tiles`, so the list must not be reordered while the page stands.
  const buttons = tiles.map(
    ({ picture, name, ill }, i) =>
      `<button type="button" class="tile" data-tile="${i}"${ill ? ' disabled' : ''}>
        <span class="arena-portrait">${picture}</span><span>${esc(name)}</span>${ill ? `<small>${ill}</small>` : ''}</button>`,
  )
  root.innerHTML = `<section class="arena-page arena-pick"><h2>${tx(title)}</h2><div class="tiles">${buttons.join('')}</div></section>`
  fitAll(root)
  for (const button of root.querySelectorAll<HTMLElement>('[data-tile]')) {
    button.onclick = () => {
      sfx('pop')
      tiles[Number(button.dataset.tile)].choose()
    }
  }
}

function pickSecondPlayer(run: ArenaRun, root: HTMLElement): void {
  // Each picture has a `uid` of its own, by species here and by place among the family's pets.
  const tile = (species: string): Tile => ({
    picture: portrait({ species, stage: 'kid' }, 'happy', `arp-${species}`),
    name: tx(SPECIES[species].name),
    choose: () => engineOf(run).begin(run, root, secondPlayer(species)),
  })
  pickOne(root, TEXTS.pick2, SPECIES_IDS.map(tile))
}

/** All other pets of the family; who is chosen is asked for again by its place. */
const partners = (choose: (petIdx: number) => void): Tile[] =>
  S.pets.flatMap((pet, i): Tile[] => {
    // Places can be empty, and the active pet fights already. Going by the index of `S.pets` keeps
    // the true place: of a pet, an empty place and another pet, with the first one active, a
    // single tile is left, and it passes on 2, not 0.
    if (!pet || i === S.activeIdx) return []
    // The symptom serves twice: as the words on the tile, and as the sign that locks it. An empty
    // string means healthy.
    const ill = isIll(pet) ? symptom(pet) : ''
    return [
      {
        picture: portrait(pet, ill ? 'sick' : 'happy', `arp-${i}`),
        name: pet.name,
        ill,
        choose: () => choose(i),
      },
    ]
  })

function pickTeam(run: ArenaRun, root: HTMLElement, opponents: [Opponent, Opponent]): void {
  const tiles = partners(petIdx => beginTeam(run, root, petIdx, opponents, choice.open))
  // Whoever has no other pet fights alone against the first opponent, and the second one is
  // dropped.
  if (tiles.length) pickOne(root, TEXTS.pickTeam, tiles)
  else engineOf(run).begin(run, root, opponents[0])
}

function pickForBoss(run: ArenaRun, root: HTMLElement): void {
  // A place in `S.pets`, or -1 for the random ally, which can't be mistaken for a pet's place.
  const choose = (petIdx: number) => beginBoss(run, root, petIdx, choice.open)
  const tiles = partners(choose)
  const ally: Tile = { picture: ic('dice'), name: tx(TEXTS.ally), choose: () => choose(-1) }
  // The ally comes last and is never disabled, so the page can be left by a choice even if all
  // other pets are ill. Without other pets there is nothing to choose, and the ally comes at once.
  if (tiles.length) pickOne(root, TEXTS.pickBoss, [...tiles, ally])
  else choose(-1)
}

/**
 * The computer plays the visiting pet, whoever sent the code. `k` and `tl` set its level and
 * talents; when `k` is undefined, `facing` takes the own pet's level instead.
 */
const opponentOf = ({ s, st, n, a, f, g, k, tl }: VisitCode): Opponent => ({
  species: s,
  stage: st,
  name: n,
  acc: a,
  form: f,
  gold: g,
  ai: true,
  k,
  tl,
})

const raised = (m: string) =>
  tx({
    de: `Zusammenspiel: ${m} gilt für beide, dafür bekommt ihr beide die bessere Belohnung!`,
    en: `Playing together: ${m} applies to both, and you both get the better reward!`,
  })

/** Notices wait until nobody plays; this one can't. */
function complain(root: HTMLElement, text: Pair): void {
  // An earlier notice goes first, so that repeated wrong codes don't pile up under the heading.
  root.querySelector('.arena-note')?.remove()
  const note = h('p', { cls: 'arena-note', role: 'alert' }, `${ic('help', 'icx')} ${tx(text)}`)
  root.querySelector('.arena-setup h2')?.after(note)
  note.scrollIntoView({ block: 'nearest' })
  sfx('bad')
}

/** Each code is good for one fight. */
function useCode(run: ArenaRun, root: HTMLElement, code: string): void {
  const visit = parseVisit(code)
  // Made from the trimmed code, so that blanks around it don't turn a used code into a new one.
  const mark = markOf(code.trim())
  // Being unreadable outweighs being used: the list of marks is consulted only for a code that
  // could be parsed.
  const refusal = !visit ? TEXTS.bad : S.redeemed?.includes(mark) ? TEXTS.used : null
  // `refusal` covers both cases already; asking for `visit` again tells the type checker that it
  // isn't null below.
  if (!visit || refusal) {
    complain(root, refusal ?? TEXTS.bad)
    return
  }
  // The code is spent before the fight begins, so leaving the fight early doesn't give it back. A
  // refused code has returned by now and changes neither the marks nor the difficulty.
  S.redeemed = [...(S.redeemed ?? []), mark]
  markDirty()
  // Takes the difficulty that came with the code. `use` names the one that holds for both, and the
  // banner speaks of it only if it was raised.
  const { raised: isRaised, use } = setCross(visit.m)
  engineOf(run).begin(run, root, opponentOf(visit))
  if (isRaised) engineOf(run).banner(run, root, raised(t(`md_${use}`)))
}

const enterCode = (run: ArenaRun, root: HTMLElement) =>
  askForCode(`${ic('mailcode', 'icx')} ${tx(TEXTS.code)}`, 'PETVISIT.…', code => useCode(run, root, code))
