/*
 * Builds the requests for a video author's profile, videos and followers from a `request` function
 * that the caller passes in. All paths come from `authorPath`, and both relation lists share
 * `toRelationParams`, so a change to either helper affects several endpoints.
 */
import { toPageParams, type Flag, type PageOptions } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';
import type { VideoItem } from './videos';

export interface AuthorProfile {
  author_uuid: string;
  nickname: string;
  avatar?: string;
  bio?: string;
  gender?: string;
  birthday?: string;
  joined_at?: string;
  videos_count: number;
  followers_count: number;
  following_count: number;
  recent_videos_7d?: number;
  recent_followers_7d?: number;
  /**
   * Read this with `readFlag`, because the text "0" would count as true in a plain condition.
   */
  is_following: Flag;
}

/** A user in a list of followers. The flags describe how this user and the signed-in user follow each other. */
export interface AuthorRelationItem {
  user_uuid: string;
  nickname: string;
  avatar?: string;
  is_following: Flag;
  is_following_me: Flag;
  is_mutual_follow: Flag;
}

interface RelationQuery extends PageOptions {
  keyword?: string;
}

/**
 * Escapes the id here, so callers must pass it unescaped. Otherwise it would be escaped twice.
 */
const authorPath = (authorId: string) => `/api/public/videos/authors/${pathSegment(authorId)}`;

/**
 * Fills in the paging defaults even if the whole query is missing. `{ keyword: 'lin', page: 2 }`
 * becomes page 2, size 20 and the keyword "lin".
 */
const toRelationParams = ({ keyword = '', ...page }: RelationQuery = {}) => ({ ...toPageParams(page), keyword });

export const videoAuthorsApi = (request: Request) => ({
  getVideoAuthorProfile: (authorId: string) =>
    request<AuthorProfile>(`${authorPath(authorId)}/profile`, { method: 'GET' }),

  // `sort` is added after the paging fields because `toPageParams` would drop it.
  getVideoAuthorVideos: (
    authorId: string,
    { sort = 'latest', ...page }: PageOptions & { sort?: 'latest' | 'hot' | 'views' | 'likes' } = {},
  ) =>
    request<VideoItem[]>(`${authorPath(authorId)}/videos`, {
      method: 'GET',
      defaultData: [],
      params: { ...toPageParams(page), sort },
    }),

  // Names the wanted action instead of toggling. The response has the new flag and number of
  // followers, so a caller can update both without loading the profile again.
  followVideoAuthor: (authorId: string, action: 'follow' | 'unfollow') =>
    request<Pick<AuthorProfile, 'is_following' | 'followers_count'>>(`${authorPath(authorId)}/follow`, {
      method: 'POST',
      data: { action },
    }),

  getVideoAuthorFollowers: (authorId: string, query?: RelationQuery) =>
    request<AuthorRelationItem[]>(`${authorPath(authorId)}/followers`, {
      method: 'GET',
      defaultData: [],
      params: toRelationParams(query),
    }),

  getVideoAuthorFollowing: (authorId: string, query?: RelationQuery) =>
    request<AuthorRelationItem[]>(`${authorPath(authorId)}/following`, {
      method: 'GET',
      defaultData: [],
      params: toRelationParams(query),
    }),
});
