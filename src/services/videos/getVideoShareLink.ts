import type { VideoItem } from '../../api/base/videos';
import { readText } from '../../api/core/fields';
import { SITE_URL } from '../../config/settings';
import type { SharedLink } from '../sharing/shareToWechat';

/** Returns a link to the video on the website, with title and text for sharing. */
export function getVideoShareLink({ id, title, author }: VideoItem): SharedLink {
  const name = readText(author);
  return {
    link: `${SITE_URL}?video=${encodeURIComponent(readText(id))}`,
    title: (title || '视频').trim() || '精彩视频',
    text: `${name && `@${name} `}推荐给你看看`,
  };
}
