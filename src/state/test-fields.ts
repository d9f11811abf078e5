import * as eggs from '../care/rules/eggs'
import * as family from '../care/rules/family'
import * as petIndex from '../care/rules/pet-index'
import * as trip from '../care/rules/trip'
import * as visit from '../care/rules/visit'
import * as capsules from '../economy/capsules'
import * as dailyBudget from '../economy/daily-budget'
import * as gifts from '../economy/gifts'
import * as loginCalendar from '../economy/login-calendar'
import * as ownership from '../economy/ownership'
import * as taskJournal from '../economy/task-journal'
import * as welcomeBack from '../economy/welcome-back'
import * as dungeons from '../games/combat/dungeons'
import * as league from '../games/combat/league'
import * as games from '../games/saved'
import * as diary from '../garden/diary'
import * as festivals from '../garden/festivals'
import * as garden from '../garden/model'
import * as gardens from '../garden/owned-gardens'
import * as weeklyQuests from '../garden/weekly-quests'
import * as moreBadges from '../shell/more-badges'
import * as calendar from '../sky/calendar'
import * as petMemory from '../sky/idle/memory'
import * as weather from '../sky/weather'
import * as worlds from '../world/model/migrations'
import * as schema from './schema'

const owners = [
  ...[schema, ownership, family, eggs, petIndex, visit, trip],
  ...[moreBadges, worlds, garden, gardens, league, dungeons, games, dailyBudget, loginCalendar, petMemory],
  ...[diary, taskJournal, weeklyQuests, festivals, capsules, gifts, welcomeBack, weather, calendar],
]

/** Adds all saved fields, as the start of the game does. */
export function installFields(): void {
  for (const owner of owners) owner.install()
}
