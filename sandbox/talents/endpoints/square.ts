import type { TalentStats, TalentTutorialVideo } from '../../../src/api/base/talentSquare';
import type { Platform } from '../../core/Platform';
import { ok } from '../../core/replies';
import { pictureOf } from '../../pictures/urls';

/** What newcomers see of the talents: how many there are, and how it works. */
export function talentSquare(platform: Platform): void {
  platform.on<'getTalentStats'>('GET /api/public/talent-stats', () =>
    ok<TalentStats, object>({ talent_count: 12_680, total_commission: '326.8' }),
  );
  platform.on<'getTalentTutorialVideos'>('GET /api/public/talent-tutorial-videos', () => ok(TUTORIALS));
}

const TUTORIALS: TalentTutorialVideo[] = [
  { id: 1, title: '三分钟学会邀请商家入驻', cover_image: pictureOf('market', 'film'), video_url: '/videos/hotpot.mp4' },
  {
    id: 2,
    title: '好友扫码付款，佣金怎么算',
    cover_image: pictureOf('coffee', 'film'),
    video_url: '/videos/coffee.mp4',
  },
  { id: 3, title: '第一次发起拼团', cover_image: pictureOf('cake', 'film'), video_url: '/videos/cake.mp4' },
  // Still being filmed.
  { id: 4, title: '达人考核怎么准备', video_url: '' },
];
