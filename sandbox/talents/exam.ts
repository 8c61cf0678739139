/*
 * Turns a pipe-separated block of text into exam questions when the module loads, and supplies the
 * papers and the agreement that go with them. The agreement is written once as HTML, and its plain
 * text is derived from that.
 */
import type { TalentAssessmentPaper, TalentAssessmentQuestion } from '../../src/api/base/talentAssessment';

/** Fields of each line: title | correct answers | choices. */
const QUESTIONS = `
好友通过你的邀请码注册后，哪些订单会给你带来佣金？|a,c|线下门店扫码付款的订单|已经全额退款的订单|使用消费券组合支付的订单|好友自己店铺里的收款
达人佣金会转入哪里？|a|消费券余额|银行卡|微信零钱|钻石账户
向好友介绍平台时，哪种说法是正确的？|b|保证每月赚一万元|收益以平台记录为准|充值后才能提现|邀请人数越多越安全
好友的订单退款后，相应的佣金怎么处理？|c|不受影响|翻倍发放|扣回|转给商家
邀请码可以通过哪些方式分享？|a,b,d|推广图|微信好友|群发垃圾短信|当面扫码
谁可以发起拼团？|a|达人|所有访客|只有商家|只有代理商
拼团在有效期内没有成团，已支付的款项怎么处理？|b|转为佣金|原路退回|归商家所有|兑换成钻石
申请成为达人前需要完成什么？|a|实名认证|购买会员|开一家店|关注十位作者
哪些行为会导致达人资格被取消？|a,b|虚假交易|冒充官方人员|分享自己的探店视频|回答好友的问题
分红权由什么产生？|c|每日签到|邀请好友|到店扫码付款|发布视频
达人可以替好友注册账号吗？|b|可以|不可以|经商家同意可以
好友忘记填写邀请码，应该怎么办？|d|让好友换手机|重新注册|无法补救|在设置里换绑推荐人
`
  .trim()
  .split('\n')
  .map((line) => line.split('|'));

/**
 * The full answer list, present on each question even where `correct_letters` is undefined.
 */
type Letters = { letters: string[] };

/** The server sends the correct answers as a list, as text, or not at all: the app must handle each. */
const formatLetters = (letters: string[], index: number) =>
  [letters, letters.join(','), undefined][index % 5 === 4 ? 2 : index % 2];

/**
 * Ids follow the line order, from 9001 to 9012. A comma in the answers makes a question multiple
 * choice, and a line with three choices leaves `option_d` undefined.
 */
export const examQuestions: (TalentAssessmentQuestion & Letters)[] = QUESTIONS.map(
  ([title, right = '', ...options], index) => ({
    id: 9001 + index,
    title: title!,
    multi_select: right.includes(','),
    option_a: options[0],
    option_b: options[1],
    option_c: options[2],
    option_d: options[3],
    letters: right.split(','),
    correct_letters: formatLetters(right.split(','), index),
  }),
);

/**
 * The second paper counts 12 questions, exactly as many as `QUESTIONS` has lines.
 */
export const examPapers: TalentAssessmentPaper[] = [
  { id: 1, name: '达人考核（基础）', question_count: 10, pass_correct_count: 8 },
  { id: 2, name: '达人考核（进阶）', question_count: 12, pass_correct_count: 11 },
];

export const AGREEMENT_HTML = `
<h2>达人推广合作协议</h2>
<h3>一、合作内容</h3><p>达人通过邀请码、推广图等方式，向好友介绍平台及合作商家。好友完成注册并在线下门店消费后，达人按平台规则获得佣金。</p>
<h3>二、推广要求</h3><p>达人应如实介绍，不得夸大收益，不得以虚假交易获取佣金。</p>
<h3>三、佣金结算</h3><p>佣金以平台记录为准，自动转入达人的消费券余额，可用于消费及提现。订单退款时，相应佣金将被扣回。</p>
<h3>四、协议的变更与终止</h3><p>平台更新协议后，会重新提示达人阅读。</p>`;

/**
 * Closing tags must become line breaks before the other tags are removed, or headings would run
 * into their paragraphs.
 */
export const AGREEMENT_TEXT = AGREEMENT_HTML.replace(/<\/(h\d|p)>/g, '\n')
  .replace(/<[^>]+>/g, '')
  .trim();
