interface Player {
  playing: boolean;
  pause: () => void;
}

/**
 * Imitates how the phone pauses videos: when the user leaves the app, or when another sound starts that may not play
 * together with them. The videos don't resume by themselves.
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
