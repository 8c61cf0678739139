import type { TalentStats, TalentTutorialVideo } from '../../../src/api/base/talentSquare';
import type { LocalServer } from '../../core/LocalServer';
import { ok } from '../../core/replies';
import { pictureUrl } from '../../pictures/urls';

/** Adds the endpoints for public information about 达人 (users who recommend shops): statistics and tutorial videos. */
export function addTalentSquareEndpoints(server: LocalServer): void {
  server.addEndpoint<'getTalentStats'>('GET /api/public/talent-stats', () =>
    ok<TalentStats, object>({ talent_count: 12_680, total_commission: '326.8' }),
  );
  server.addEndpoint<'getTalentTutorialVideos'>('GET /api/public/talent-tutorial-videos', () => ok(TUTORIALS));
}

const TUTORIALS: TalentTutorialVideo[] = [
  {
    id: 1,
    title: '三分钟学会邀请商家入驻',
    cover_image: pictureUrl('market', 'film'),
    video_url: '/videos/hotpot.mp4',
  },
  {
    id: 2,
    title: '好友扫码付款，佣金怎么算',
    cover_image: pictureUrl('coffee', 'film'),
    video_url: '/videos/coffee.mp4',
  },
  { id: 3, title: '第一次发起拼团', cover_image: pictureUrl('cake', 'film'), video_url: '/videos/cake.mp4' },
  // A tutorial without a video, as if it wasn't finished yet.
  { id: 4, title: '达人考核怎么准备', video_url: '' },
];
