import type { Person } from '../core/people';

/** A short video that somebody posted. */
export interface Film {
  id: string;
  author: Person;
  title: string;
  videoUrl: string;
  cover: string;
  seconds: number;
  /** 0 waits for review, 1 published, 2 rejected */
  status: 0 | 1 | 2;
  reason?: string;
  /** Older ones are only on their author's page. */
  isInFeed: boolean;
  views: number;
  likes: number;
  shares: number;
  likedBy: Set<Person>;
  at: Date;
}

type Posted = Pick<Film, 'author' | 'title' | 'videoUrl' | 'cover' | 'seconds'> & Partial<Film>;

export class Films {
  /** Oldest first. */
  readonly all: Film[] = [];
  /** Whom each person follows, the latest first. */
  private readonly follows = new Map<Person, Person[]>();

  add(posted: Posted): Film {
    const film: Film = {
      id: `v${1001 + this.all.length}`,
      status: 0,
      isInFeed: true,
      views: 0,
      likes: 0,
      shares: 0,
      likedBy: new Set(),
      at: new Date(),
      ...posted,
    };
    this.all.push(film);
    return film;
  }

  find = (id: string) => this.all.find((film) => film.id === id);

  /** The newest first. */
  by = (author: Person) =>
    this.all.filter((film) => film.author === author).toSorted((a, b) => Number(b.at) - Number(a.at));

  published = () => this.all.filter(({ status }) => status === 1).toSorted((a, b) => Number(b.at) - Number(a.at));

  followedBy = (person: Person) => this.follows.get(person) ?? [];

  followersOf = (author: Person) =>
    [...this.follows].flatMap(([person, followed]) => (followed.includes(author) ? [person] : []));

  follow(person: Person, author: Person, wanted: boolean): void {
    const others = this.followedBy(person).filter((each) => each !== author);
    this.follows.set(person, wanted ? [author, ...others] : others);
  }
}

/** "1.2万": counts come as texts to be shown. */
export const countText = (count: number) =>
  count < 10_000 ? String(count) : `${(Math.floor(count / 1000) / 10).toString()}万`;
