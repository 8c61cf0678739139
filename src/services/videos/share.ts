import type { VideoItem } from '../../api/base/videos';
import { readText } from '../../api/core/fields';
import { SITE_URL } from '../../config/settings';
import type { SharedLink } from '../sharing/shareToWechat';

/** The page of a video on the web site, and how it is recommended. */
export function sharedVideo({ id, title, author }: VideoItem): SharedLink {
  const name = readText(author);
  return {
    link: `${SITE_URL}?video=${encodeURIComponent(readText(id))}`,
    title: (title || '视频').trim() || '精彩视频',
    text: `${name && `@${name} `}推荐给你看看`,
  };
}
