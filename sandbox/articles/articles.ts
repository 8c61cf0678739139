/*
 * Holds the help texts, rules and promotion pages, with the functions that turn articles into
 * answers. A category has no stored id: `toHelpCategories` and `findArticles` both number the
 * categories by position, starting at 1, and so agree as long as they get the same `Articles`.
 * `toFaq` then renames the fields of a found article for the FAQ endpoints.
 */
import type { Agreement, HelpCategory, HelpFaq } from '../../src/api/help/helpCentre';

/**
 * The order of the keys matters, because ids are derived from it: inserting a category in the
 * middle renumbers those after it. Avoid keys that are whole numbers, since JavaScript moves them
 * to the front.
 */
type Articles = Record<string, [title: string, html: string][]>;

/** Frequently asked questions for consumers, grouped by category. */
export const LIFE_FAQS: Articles = {
  支付与消费券: [
    ['消费券可以和微信、支付宝一起付款吗？', '<p>可以。消费券不够时，收银台会让微信或支付宝付余下的部分。</p>'],
    ['退款后，消费券什么时候回到账户？', '<p>退款通过后，消费券会<strong>马上</strong>回到您的余额。</p>'],
    ['忘记支付密码，还能用消费券付款吗？', '<p>请到“账户安全”重新设置支付密码，凭手机验证码即可。</p>'],
  ],
  分红权: [
    ['分红进入消费券余额后，多久可以使用？', '<p>到账后立即可用。达人还可以提现到银行卡。</p>'],
    ['为什么我的分红权被冻结了？', '<p>系统发现异常消费时会冻结分红权。如有疑问，请联系客服并提供订单号。</p>'],
  ],
  账户安全: [
    [
      '换了手机号怎么办？',
      '<ol><li>打开“我的 - 设置 - 账户安全”</li><li>点“更新手机”</li><li>依次验证旧号码和新号码</li></ol>',
    ],
  ],
  达人推广: [['推广收益为什么会转成消费券？', '<p>收益以消费券发放，可消费，也可提现。</p>']],
  商家入驻: [['开店需要准备什么？', '<ul><li>营业执照</li><li>法人实名认证</li><li>门头、店内和收银台照片</li></ul>']],
};

/** Frequently asked questions for merchants and agents, grouped by category. */
export const BUZ_FAQS: Articles = {
  收款与结算: [
    ['顾客付的钱什么时候到账？', '<p>工作日当天结算到您的结算账户，周末顺延。</p>'],
    ['怎样设置积分比？', '<p>在“店铺管理”点“线下的订单积分比”旁的“去修改”，一年可更改 3 次。</p>'],
  ],
  店铺管理: [['怎样暂停营业？', '<p>在“店铺管理”关闭“营业中”开关。</p>']],
  账号与角色: [['一个账号可以同时是商家和代理商吗？', '<p>可以，在“商家入口”切换。</p>']],
};

/**
 * Matched to categories by position, not by name. There are three, as many as `BUZ_FAQS` has
 * categories.
 */
const BADGES: [icon: string, color: string][] = [
  ['xqianbao', '#E4501F'],
  ['xdianpu', '#3E8E7E'],
  ['xzhanghao', '#5B7DD8'],
];

/**
 * The second article of 推广规范, the third category, gets id 3 * 100 + 1 = 301. The empty category
 * still takes number 4, so 考核认证 is 5 and its article 500.
 */
export const TALENT_RULES: Articles = {
  活动规则: [
    [
      '没有成团，已支付的款项怎么退？',
      '<h3>退款方式</h3><p>未成团的已支付订单将<strong>原路退款</strong>，无需申请。</p><h3>到账时间</h3><p>微信和支付宝通常当天到账，银行卡为 1-3 个工作日。</p>',
    ],
    ['限时砍的优惠和消费券能一起用吗？', '<p>可以，付款时按当时的价格使用消费券。</p>'],
  ],
  佣金与结算: [['达人佣金多久到账？', '<p>好友在线下门店付款成功后，佣金自动转入消费券余额，可用于消费及提现。</p>']],
  推广规范: [
    ['哪些推广方式不被允许', '<p>虚假宣传、冒充官方、群发垃圾信息。</p>'],
    ['好友退款后，已经到账的佣金怎么处理', '<p>相应佣金会从消费券中扣回。</p>'],
  ],
  // This category is empty, to test a category without rules.
  商家入驻: [],
  考核认证: [['考核不通过可以重考吗？', '<p>可以，不限次数。</p>']],
};

/**
 * Lists empty categories as well. With badges, a category beyond the end of `BADGES` gets
 * undefined for icon and color.
 */
export const toHelpCategories = (articles: Articles, withBadges = false): HelpCategory[] =>
  Object.keys(articles).map((name, index) => ({
    id: index + 1,
    name,
    ...(withBadges && { icon: BADGES[index]?.[0], color: BADGES[index]?.[1] }),
  }));

/** Returns the articles of a category whose title or text contains the keyword. Both filters are optional. */
export const findArticles = (articles: Articles, { category_id, keyword = '' }: Record<string, string>) =>
  Object.entries(articles).flatMap(([category_name, ofCategory], index) =>
    ofCategory
      .map(([title, html], number) => ({
        id: (index + 1) * 100 + number,
        title,
        html,
        category_id: index + 1,
        category_name,
      }))
      .filter(
        (article) =>
          (!category_id || String(article.category_id) === category_id) &&
          `${article.title}${article.html}`.includes(keyword.trim()),
      ),
  );

/**
 * The rest carries over the id and the two category fields.
 */
export const toFaq = ({ title, html, ...article }: ReturnType<typeof findArticles>[number]): HelpFaq => ({
  ...article,
  question: title,
  answer: html,
});

/**
 * The content is HTML, so it has to be rendered and not shown as plain text.
 */
export const RULES: Record<string, Agreement> = {
  realname_auth_agreement: {
    title: 'Lumora用户实名认证协议',
    content:
      '<p>为保障您的账户与资金安全，我们需要核对您的身份证信息和人脸照片。</p><h2>我们如何使用</h2><p>这些信息<strong>仅用于身份核验</strong>，不会用于其他用途，也不会展示给其他用户。</p><h2>您的权利</h2><p>您可以随时联系客服查询或更正。</p>',
  },
  promoter_user_rules: {
    title: '达人用户规则',
    content:
      '<h2>一、申请条件</h2><p>已完成实名认证，并有一个自己的手机号。</p><h2>二、推广行为</h2><p>如实介绍平台和商家，不夸大收益。</p><h2>三、收益</h2><p>收益以平台记录为准，自动转入消费券余额。</p>',
  },
};

/**
 * The key identifies the page. The picture's path has no host, so the app must resolve it against
 * the server's address.
 */
export const PROMOTION_PAGES: Record<string, { title: string; content_html: string }> = {
  'winter-noodles': {
    title: '冬日嗦粉季',
    content_html:
      '<h1>一碗下肚，从头暖到脚</h1><p><img src="/pictures/noodles/winter.svg" alt="一碗牛肉粉" width="400" height="400"></p><p>活动期间，在 40 家粉面馆扫码付款，<strong>积分翻倍</strong>。</p><h2>怎么参加</h2><ol><li>到店点一碗粉</li><li>用 Lumora 扫码付款</li><li>第二天查看分红权</li></ol><table><tr><th>消费</th><th>积分</th></tr><tr><td>¥10 以上</td><td>2 倍</td></tr><tr><td>¥50 以上</td><td>3 倍</td></tr></table>',
  },
};
