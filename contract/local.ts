/** What the app and the local back end share when nothing else is configured. Good for this machine only. */
export const local = {
  signSaltHead: 'zv7Kq2',
  signSaltTail: 'm4Xt9LwB1e',
  signAppKey: 'Wm9sdmFuTG9jYWxCYWNrRW5kS2V5MDE=',
  /** As `match` in a profile's address it opens the partner match. */
  matchCode: 'partner',
  versionCheckCode: '1d6d346a8b7a8376b993d6b2232ed3ee',
}
