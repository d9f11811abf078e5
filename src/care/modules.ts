import type { Module } from '../core/module'
import * as entrance from './entrance'
import * as family from './family'
import * as hatching from './hatching'
import * as answers from './home/answers'
import * as closeUp from './home/close-up'
import * as dock from './home/dock'
import * as emotes from './home/emote-moments'
import * as feeding from './home/feeding'
import * as headZone from './home/head-zone'
import * as home from './home/home'
import * as lifeScenes from './home/life-scenes'
import * as petClothes from './home/pet-clothes'
import * as petKeys from './home/pet-keys'
import * as petMotion from './home/pet-motion'
import * as nest from './nest'
import * as onboarding from './onboarding'
import * as published from './published'
import * as roles from './roles'
import * as incoming from './rules/incoming'

/** How pets live, and where one looks after them. */
export const modules: Module[] = [
  incoming,

  // The living home
  home,
  dock,
  petKeys,
  headZone,
  petMotion,
  petClothes,
  closeUp,
  feeding,
  emotes,
  lifeScenes,
  answers,

  // Its neighbours
  onboarding,
  entrance,
  roles,
  family,
  hatching,
  nest,
  published,
]
