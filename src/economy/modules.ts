import type { Module } from '../core/module'
import * as dailyBudget from './daily-budget'
import * as ownership from './ownership'

/** What can be had, and who has it. */
export const modules: Module[] = [ownership, dailyBudget]
