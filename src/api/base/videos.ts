import type { ChatMediaUploadCredentials, MediaType } from '../account/uploads';
import type { Rows } from '../core/ApiResult';
import { toPageParams, type Flag, type Id, type PageOptions } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A short video. The server sends numbers of views, likes and comments as text, which is shown unchanged. */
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
  /** 0: waiting for review, 1: published, 2: rejected. Only set for the user's own videos. */
  status?: number;
  audit_reject_reason?: string;
}

export interface VideoDetail extends VideoItem {
  author_name?: string;
  author_avatar?: string;
}

export interface SubmittedVideo {
  video_url: string;
  cover_url?: string;
  title: string;
  duration_seconds?: number;
}

/** A video in the public feed, as the users who manage the feed see it. */
export interface FeedEntry {
  id: Id;
  uuid?: string;
  title: string;
  /** 1 if the video appears in the feed. */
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
  /** Videos with a higher number appear first. */
  sort_order: number | null;
}

interface StatusQuery extends PageOptions {
  status?: number;
}

const VIDEOS = '/api/public/videos';

export const videosApi = (request: Request) => ({
  getVideoFeed: (page?: PageOptions) =>
    request<VideoItem[]>(`${VIDEOS}/feed`, { method: 'GET', defaultData: [], params: toPageParams(page) }),

  getVideoDetail: (id: Id) => request<VideoDetail>(`${VIDEOS}/${pathSegment(id)}`, { method: 'GET' }),

  likeVideo: (id: Id, action?: 'like' | 'unlike') =>
    request<{ likes: string; is_liked: Flag }>(`${VIDEOS}/${pathSegment(id)}/like`, {
      method: 'POST',
      data: { action },
    }),

  /** Increases the number of shares by one. */
  shareVideo: (id: Id) => request(`${VIDEOS}/${pathSegment(id)}/share`, { method: 'POST' }),

  /** Increases the number of views by one. */
  reportVideoView: (id: Id) =>
    request<{ views?: string }>(`${VIDEOS}/${pathSegment(id)}/view`, { method: 'POST', hasNoVisibleEffect: true }),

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
      params: { status, ...toPageParams(page) },
    }),

  getVideosList: ({ status, ...page }: StatusQuery = {}) =>
    request<Rows<FeedEntry>>('/api/videos', {
      method: 'GET',
      defaultData: { list: [] },
      params: { status, ...toPageParams(page) },
    }),

  /** Adds a video to the feed in the name of another user. */
  createVideo: (video: FeedEntryDraft) => request('/api/videos', { method: 'POST', data: video }),
});
