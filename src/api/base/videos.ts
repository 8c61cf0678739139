import type { ChatMediaUploadCredentials, MediaType } from '../account/uploads';
import type { Rows } from '../core/ApiResult';
import { withPageDefaults, type Flag, type Id, type PageOptions } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A short video. Its counts are texts to be shown as they come. */
export interface VideoItem {
  id: string;
  author_uuid?: string;
  title?: string;
  cover?: string;
  author?: string;
  avatar?: string;
  duration?: string;
  views?: string;
  likes?: string;
  comments?: string;
  video_url?: string;
  is_liked?: Flag;
  /** Only on the user's own: 0 waits for review, 1 published, 2 rejected. */
  status?: number;
  audit_reject_reason?: string;
}

export interface VideoDetail extends VideoItem {
  author_name?: string;
  author_avatar?: string;
}

/** A video as it is handed in for review. */
export interface SubmittedVideo {
  video_url: string;
  cover_url?: string;
  title: string;
  duration_seconds?: number;
}

/** An entry of the feed as its managers see it. */
export interface FeedEntry {
  id: Id;
  uuid?: string;
  title: string;
  /** 1 while it is listed. */
  status: number;
  publisher_user_uuid?: string;
  publisher_nickname?: string;
  view_count?: number;
  like_count?: number;
  share_count?: number;
}

export interface FeedEntryDraft extends Omit<SubmittedVideo, 'duration_seconds'> {
  publisher_user_uuid: string;
  publisher_nickname: string;
  publisher_avatar?: string;
  description?: string;
  duration_seconds: number | null;
  /** The larger, the further forward. */
  sort_order: number | null;
}

interface StatusQuery extends PageOptions {
  status?: number;
}

const VIDEOS = '/api/public/videos';

export const videosApi = (request: Request) => ({
  getVideoFeed: (page?: PageOptions) =>
    request<VideoItem[]>(`${VIDEOS}/feed`, { method: 'GET', defaultData: [], params: withPageDefaults(page) }),

  getVideoDetail: (id: Id) => request<VideoDetail>(`${VIDEOS}/${pathSegment(id)}`, { method: 'GET' }),

  likeVideo: (id: Id, action?: 'like' | 'unlike') =>
    request<{ likes: string; is_liked: Flag }>(`${VIDEOS}/${pathSegment(id)}/like`, {
      method: 'POST',
      data: { action },
    }),

  /** Counts one share. */
  shareVideo: (id: Id) => request(`${VIDEOS}/${pathSegment(id)}/share`, { method: 'POST' }),

  /** Counts one view. */
  reportVideoView: (id: Id) =>
    request<{ views?: string }>(`${VIDEOS}/${pathSegment(id)}/view`, { method: 'POST', forAnyUser: true }),

  getVideoUploadCredentials: (mediaType: MediaType, fileName: string) =>
    request<ChatMediaUploadCredentials>(`${VIDEOS}/upload-credentials`, {
      method: 'GET',
      params: { mediaType, fileName },
    }),

  submitVideo: (video: SubmittedVideo) => request(`${VIDEOS}/submit`, { method: 'POST', data: video }),

  getMyVideos: ({ status, ...page }: StatusQuery = {}) =>
    request<Rows<VideoItem>>(`${VIDEOS}/my`, {
      method: 'GET',
      defaultData: { list: [] },
      params: { status, ...withPageDefaults(page) },
    }),

  getVideosList: ({ status, ...page }: StatusQuery = {}) =>
    request<Rows<FeedEntry>>('/api/videos', {
      method: 'GET',
      defaultData: { list: [] },
      params: { status, ...withPageDefaults(page) },
    }),

  /** Adds an entry to the feed in the name of its publisher. */
  createVideo: (video: FeedEntryDraft) => request('/api/videos', { method: 'POST', data: video }),
});
