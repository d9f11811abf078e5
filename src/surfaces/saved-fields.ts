import * as eggs from '../care/rules/eggs'
import * as family from '../care/rules/family'
import * as petIndex from '../care/rules/pet-index'
import * as trip from '../care/rules/trip'
import * as visits from '../care/rules/visit'
import type { Module } from '../core/module'
import * as capsules from '../economy/capsules'
import * as dailyBudget from '../economy/daily-budget'
import * as gifts from '../economy/gifts'
import * as loginCalendar from '../economy/login-calendar'
import * as ownership from '../economy/ownership'
import * as retiredBackgrounds from '../economy/retired-backgrounds'
import * as taskJournal from '../economy/task-journal'
import * as welcomeBack from '../economy/welcome-back'
import * as depthCheckpoint from '../games/combat/depth-checkpoint'
import * as dungeons from '../games/combat/dungeons'
import * as league from '../games/combat/league'
import * as games from '../games/saved'
import * as diary from '../garden/diary'
import * as festivals from '../garden/festivals'
import * as garden from '../garden/model'
import * as ownedGardens from '../garden/owned-gardens'
import * as weeklyQuests from '../garden/weekly-quests'
import * as receipts from '../online/matches/receipts'
import * as moreBadges from '../shell/more-badges'
import * as calendar from '../sky/calendar'
import * as petMemory from '../sky/idle/memory'
import * as weather from '../sky/weather'
import * as schema from '../state/schema'
import * as worlds from '../world/model/migrations'

/** Whoever owns a field of the saved game, for every page and every test. A repair can rely on the fields before it. */
export const owners: readonly Module[] = [
  ...[moreBadges, schema, ownership, retiredBackgrounds, gifts, capsules, welcomeBack, dailyBudget],
  ...[loginCalendar, taskJournal, family, eggs, petIndex, visits, trip, garden, ownedGardens, diary],
  ...[
    weeklyQuests,
    festivals,
    games,
    league,
    dungeons,
    depthCheckpoint,
    receipts,
    weather,
    calendar,
    petMemory,
    worlds,
  ],
]
