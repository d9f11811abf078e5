import type { Module } from '../core/module'
import * as links from './links'
import * as pairing from './pairing/entry'
import * as relayTexts from './relay-texts'
import * as relays from './relays'
import * as visits from './visits'

/** What friends far away send each other as codes. */
export const modules: Module[] = [relayTexts, visits, relays, links, pairing]
