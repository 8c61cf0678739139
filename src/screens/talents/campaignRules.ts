import type { ListedArticle } from '../../domains/articles/ArticleBrowser';

const rule = (id: number, title: string, sections: [heading: string, ...paragraphs: string[]][]): ListedArticle => ({
  id,
  category_id: -1,
  category_name: '活动规则',
  title,
  content: sections
    .map(
      ([heading, ...paragraphs], index) =>
        `<h3>${index + 1}. ${heading}</h3>${paragraphs.map((paragraph) => `<p>${paragraph}</p>`).join('')}`,
    )
    .join(''),
});

const SETTLEMENT: [string, string, string] = [
  '结算与说明',
  '订单处理、收益与售后以平台及商家当前政策为准。',
  '页面展示与实际不一致时，以平台实时配置和系统判定为准。',
];

/**
 * Rules of the campaigns that talents (达人) can start. They are part of the app, so that every talent can read them
 * before starting a campaign. The app shows them together with the rules from the server.
 */
export const CAMPAIGN_RULES: ListedArticle[] = [
  rule(-1001, '达人拼团规则（用户版）', [
    ['发起资格', '仅具有达人身份的账号可以发起拼团。'],
    [
      '活动与库存',
      '每个活动对应平台配置的商品和规格，成团价格、成团人数与库存以该规格为准。',
      '规格售罄后不可再发起。',
    ],
    [
      '参团与成团',
      '发起后生成分享标识，好友通过分享链接参团，登录即可参加。',
      '在活动有效期内达到成团人数即拼团成功；未达到则显示<strong>未成团</strong>。',
    ],
    ['分享', '可通过微信、支付宝等渠道分享，好友打开的页面以系统生成的链接为准。'],
    SETTLEMENT,
  ]),
  rule(-1002, '达人限时砍规则（用户版）', [
    ['发起资格', '仅具有达人身份的账号可以发起限时砍。'],
    [
      '活动与库存',
      '每个活动对应平台配置的商品和规格，目标价、原价、活动时长与库存以该规格为准。',
      '规格售罄后不可再发起。',
    ],
    ['好友助力', '好友通过分享链接助力，登录即可参加。', '价格降到目标价即砍价成功。'],
    ['活动时间', '有效期内的助力才计入进度；到期后活动显示<strong>已过期</strong>，进度不再变化。'],
    SETTLEMENT,
  ]),
];
