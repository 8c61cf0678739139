import type { User } from '../core/users';

export interface PostedVideo {
  id: string;
  author: User;
  title: string;
  videoUrl: string;
  cover: string;
  seconds: number;
  /** 0 in review, 1 published, 2 rejected */
  status: 0 | 1 | 2;
  reason?: string;
  /** False for older videos, which only appear on the author's page. */
  isInFeed: boolean;
  views: number;
  likes: number;
  shares: number;
  likedBy: Set<User>;
  at: Date;
}

type Posted = Pick<PostedVideo, 'author' | 'title' | 'videoUrl' | 'cover' | 'seconds'> & Partial<PostedVideo>;

export class PostedVideos {
  /** Sorted by date, oldest first. */
  readonly all: PostedVideo[] = [];
  /** The authors whom each user follows, newest first. */
  private readonly follows = new Map<User, User[]>();

  add(posted: Posted): PostedVideo {
    const video: PostedVideo = {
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
    this.all.push(video);
    return video;
  }

  find = (id: string) => this.all.find((video) => video.id === id);

  /** Sorted by date, newest first. */
  findByAuthor = (author: User) =>
    this.all.filter((video) => video.author === author).toSorted((a, b) => Number(b.at) - Number(a.at));

  findPublished = () => this.all.filter(({ status }) => status === 1).toSorted((a, b) => Number(b.at) - Number(a.at));

  getFollowed = (user: User) => this.follows.get(user) ?? [];

  getFollowers = (author: User) =>
    [...this.follows].flatMap(([user, followed]) => (followed.includes(author) ? [user] : []));

  setFollowing(user: User, author: User, wanted: boolean): void {
    const others = this.getFollowed(user).filter((each) => each !== author);
    this.follows.set(user, wanted ? [author, ...others] : others);
  }
}

/** The server sends counts as text that the app can show, such as "1.2万". */
export const formatShortCount = (count: number) =>
  count < 10_000 ? String(count) : `${(Math.floor(count / 1000) / 10).toString()}万`;
