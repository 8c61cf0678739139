interface Film {
  playing: boolean;
  pause: () => void;
}

/** The films of a phone. It stops them behind another app, and for a sound that mixes with no other; none goes on by itself. */
export class Films {
  private readonly all: Film[] = [];

  readonly add = (film: Film): void => void this.all.push(film);

  get arePlaying(): boolean {
    return this.all.some(({ playing }) => playing);
  }

  stop(): void {
    for (const film of this.all) film.pause();
  }
}
