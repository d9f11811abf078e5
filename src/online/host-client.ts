/** The phone app's online client: it alone knows the server, the password and the tokens. */
export interface HostClient {
  status(profileId: string, epoch: number): string
  enable(profileId: string, epoch: number, on: boolean): string
  /** An older app doesn't have it. */
  chooseMode?(profileId: string, epoch: number, online: boolean): string
  /** True: the answer comes as an event of its own. */
  request(
    profileId: string,
    epoch: number,
    requestId: string,
    method: string,
    path: string,
    body: string,
  ): boolean
  /** At most forty events, each handed over once. */
  poll(profileId: string, epoch: number): string
  connect(profileId: string, epoch: number): boolean
  /** False: try again later. */
  send(profileId: string, epoch: number, frame: string): boolean
  disconnect(): void
  copyId?(profileId: string, epoch: number): boolean
  servicesRead(profileId: string, epoch: number): string
  servicesWrite(profileId: string, epoch: number, revision: number, services: string): boolean
}

/** Nothing in a plain browser. */
export const hostClient = (): HostClient | undefined =>
  typeof window === 'undefined' ? undefined : (window.PetOnlineNative as HostClient | undefined)
