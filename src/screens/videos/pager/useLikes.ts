import { apiService } from '../../../api/ApiService';
import type { VideoDetail, VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useUsersOwn } from '../../../hooks/useUsersOwn';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';

interface Like {
  isLiked: boolean;
  /** How many like it, in the platform's words. */
  likes: string;
}

const likeIn = ({ is_liked, likes }: Pick<VideoItem, 'is_liked' | 'likes'>): Like => ({
  isLiked: is_liked === true,
  likes: readText(likes),
});

export function useLikes(readDetail: (id: string) => Promise<VideoDetail | undefined>) {
  const { isLoggedIn } = useAuth();
  const [changed, change] = useUsersOwn<Record<string, Like>>({});
  const { run } = useOneAtATime();

  const likeOf = (video: VideoItem) => changed[video.id] ?? likeIn(video);

  const toggle = async (video: VideoItem) => {
    const before = likeOf(video);
    const wanted = !before.isLiked;
    const show = (like: Like) => change((old) => ({ ...old, [video.id]: like }));
    show({ isLiked: wanted, likes: wanted && before.likes === '0' ? '1' : before.likes });
    const { success, data, unanswered } = await apiService.likeVideo(video.id, wanted ? 'like' : 'unlike');
    if (success) {
      if (data) show({ isLiked: data.is_liked ?? wanted, likes: readText(data.likes) || before.likes });
      return;
    }
    show(before);
    const detail = unanswered && (await readDetail(video.id));
    if (detail) show(likeIn(detail));
  };

  return {
    likeOf,
    toggleLike: (video: VideoItem) => (isLoggedIn ? void run(() => toggle(video)) : askToSignIn('点赞')),
  };
}
