import type { Module } from '../core/module'
import * as channel from './channel'
import * as identity from './identity'
import * as matchOptions from './match-options'
import * as matches from './matches/matches'
import * as pairedLink from './matches/paired-link'
import * as proofs from './matches/proofs'
import * as settlement from './matches/settlement'
import * as account from './panel/account'
import * as backup from './panel/backup'
import * as friendsView from './panel/friends'
import * as matchView from './panel/match'
import * as panel from './panel/panel'
import * as petChoice from './panel/pet-choice'
import * as play from './panel/play'
import * as players from './panel/players'
import * as chatClient from './social/chat-client'
import * as chatView from './social/chat-view'
import * as follow from './social/follow'
import * as friendsClient from './social/friends-client'
import * as friendsList from './social/friends-list'
import * as inboxClient from './social/inbox-client'
import * as invitations from './social/invitations'
import * as inviteViews from './social/invite-views'
import * as statusLight from './status/light'
import * as serverStatus from './status/server-status'
import * as statusSheet from './status/sheet'

/** The order counts: who comes first hears the phone app's events first. */
export const modules: Module[] = [
  identity,
  channel,
  matchOptions,
  panel,
  petChoice,
  matchView,
  account,
  players,
  play,
  friendsView,
  backup,
  pairedLink,
  matches,
  proofs,
  settlement,
  friendsClient,
  chatClient,
  inboxClient,
  friendsList,
  chatView,
  inviteViews,
  follow,
  invitations,
  serverStatus,
  statusSheet,
  statusLight,
]
