import { watchGame } from '../companion/portrait'

watchGame()
