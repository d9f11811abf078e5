/** What a file does to others when the game starts. */
export interface Module {
  /** Adds rows, screens and listeners. */
  install?(): void
  /** What waits for the state and the finished page. */
  ready?(): void
  /** What comes after all of those. */
  late?(): void
}
