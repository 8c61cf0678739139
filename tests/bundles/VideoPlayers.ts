interface Player {
  playing: boolean;
  pause: () => void;
}

/**
 * All videos that the app plays. The phone pauses them if the user leaves the app, or if another sound starts that
 * doesn't mix. They don't resume by themselves.
 */
export class VideoPlayers {
  private readonly players: Player[] = [];

  readonly add = (player: Player): void => void this.players.push(player);

  get isAnyPlaying(): boolean {
    return this.players.some(({ playing }) => playing);
  }

  pauseAll(): void {
    for (const player of this.players) player.pause();
  }
}
