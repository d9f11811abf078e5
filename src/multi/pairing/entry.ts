import { launch } from '../hall'
import { invitationTools } from '../nearby'
import { roomJSON, roomQR } from './room-codes'

/** Most players never pair two phones by radio: what belongs to it comes when somebody does. */
const start = () => import('./start')

const scanRoom = (code = '') => start().then(({ roomDialog }) => roomDialog(code))

export const published = {
  Multi003: {
    launch,
    pair: () => start().then(({ pair }) => pair()),
    hostDialog: (force = false) => start().then(({ hostDialog }) => hostDialog(force)),
    joinDialog: (code = '') => start().then(({ joinDialog }) => joinDialog(code)),
  },
  ZibboRoomDecode007: roomJSON,
  ZibboRoomQR007: roomQR,
  ZibboRoomScan007: scanRoom,
}

export function install(): void {
  invitationTools.fill(() => ({ decode: roomJSON, qr: roomQR, scan: () => void scanRoom() }))
}
