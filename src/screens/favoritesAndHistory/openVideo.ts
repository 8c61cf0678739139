import { readText, type Id } from '../../api/core/fields';
import type { AppNavigation } from '../../services/navigation/useAppNavigation';

interface ListedVideo {
  name: string;
  image: string;
  author?: string;
  likes?: unknown;
  comments?: unknown;
  duration?: string;
  video_url?: string;
}

/** Opens a favorite or viewed video in the player, which loads the missing details from the server. */
export function openVideo(
  navigation: AppNavigation,
  id: Id,
  { name, image, author, likes, comments, duration, video_url }: ListedVideo,
): void {
  const video = {
    id: String(id),
    title: name,
    cover: image,
    author: readText(author),
    avatar: '',
    duration: readText(duration) || undefined,
    views: '0',
    likes: readText(likes) || '0',
    comments: readText(comments) || '0',
    video_url,
  };
  navigation.navigate('VideoDetail', { videoId: id, initialIndex: 0, videos: [video] });
}
