import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import type { DarenRule, HelpFaq } from '../../api/help/helpCentre';
import { stripHtmlToPlain } from '../formats/stripHtmlToPlain';
import { HOW_TO_REACH_AGENT } from './serviceTexts';

/** Common questions that the app can answer without a network connection. */
const LOCAL_FAQS: [question: string, answer: string][] = [
  [
    '如何下单？',
    '在商品详情页点击"立即购买"或"加入购物车"，选择规格后即可下单。支持多种支付方式，下单后请保持手机畅通，以便接收配送信息。',
  ],
  [
    '如何退款？',
    '您可以在"我的订单"中找到对应订单，点击"申请退款"，填写退款原因后提交。我们会在1-3个工作日内处理您的退款申请，退款将原路返回您的支付账户。',
  ],
  [
    '配送范围是什么？',
    '我们目前支持贵阳市主城区及周边区域配送，具体范围以下单时选择的地址为准。部分偏远地区可能不支持配送，系统会提示您。',
  ],
  [
    '订单多久能送达？',
    '普通商品一般1-3个工作日送达，生鲜商品通常在当日或次日送达。具体配送时间以订单页面显示的预计送达时间为准。',
  ],
  [
    '如何联系商家？',
    '您可以在订单详情页点击"联系商家"，或在消息列表中找到对应的商家进行沟通。也可以直接拨打商家电话联系。',
  ],
  [
    '商品质量问题怎么办？',
    '如遇到商品质量问题，请在收货后及时联系客服或商家，提供商品照片和问题描述。我们会在核实后为您处理退款或换货。',
  ],
  [
    '如何修改订单？',
    '订单提交后，如果还未发货，您可以在订单详情页点击"修改订单"。已发货的订单无法修改，如需变更请及时联系客服。',
  ],
  [
    '优惠券如何使用？',
    '在结算页面选择可用的优惠券即可自动抵扣。优惠券有使用条件和有效期限制，请在使用前仔细阅读优惠券说明。',
  ],
];

export const LOCAL_QUESTIONS = LOCAL_FAQS.map(([question]) => question);

export interface HelpAnswer {
  /** The question from the help centre that `text` answers. */
  title?: string;
  text: string;
  /** Similar questions, offered below the answer. */
  related?: string[];
}

const ABOUT_TALENTS = /达人|带货|佣金|推广|分润|入驻|创作者|直播/;
const MAX_QUESTIONS = 18;

const readResultRows = <T extends object>({ success, data }: ApiResult<T[]>): T[] => (success ? readRows(data) : []);
const questionsOf = (faqs: HelpFaq[]) => faqs.map(({ question }) => readText(question));
const titlesOf = (rules: DarenRule[]) => rules.map(({ title }) => readText(title));
const distinct = (texts: string[]) => [...new Set(texts.filter((text) => text !== ''))];

/**
 * Loads common questions and the titles of rules from the server. Returns the app's own questions if there are none.
 */
export async function loadQuickQuestions(): Promise<string[]> {
  const [faqs, rules] = await Promise.all([
    apiService.getHelpFaqs({ platform: 'life' }),
    apiService.getDarenRules({ platform: 'life' }),
  ]);
  const questions = distinct([
    ...questionsOf(readResultRows(faqs).slice(0, 12)),
    ...titlesOf(readResultRows(rules).slice(0, 10)),
  ]).slice(0, MAX_QUESTIONS);
  return questions.length > 0 ? questions : LOCAL_QUESTIONS;
}

/** Searches the help centre for the best answer. If nothing is found, returns an automatic reply. */
export async function loadHelpAnswer(text: string): Promise<HelpAnswer> {
  const question = text.trim();
  const [foundFaqs, foundRules] = await Promise.all([
    apiService.searchHelpFaqs(question, 'life'),
    apiService.searchDarenRules(question, 'life'),
  ]);
  const faqs = readResultRows(foundFaqs);
  const rules = readResultRows(foundRules);
  const isRule = rules.length > 0 && (ABOUT_TALENTS.test(question) || faqs.length === 0);
  const answer = isRule ? formatDarenHit(rules[0]!) : faqs[0] && formatFaqHit(faqs[0]);
  if (!answer?.text) return { text: getIdleAutoReply(question) };
  const related = isRule
    ? [...titlesOf(rules.slice(1, 5)), ...questionsOf(faqs.slice(0, 4))]
    : [...questionsOf(faqs.slice(1, 4)), ...titlesOf(rules.slice(0, 4))];
  return { ...answer, related: distinct(related).slice(0, 4) };
}

/**
 * Converts an article to an answer. An article that consists only of images has no text: the answer is then the app's
 * own one, or a hint to contact an agent.
 */
function toHelpAnswer(title: string, html: unknown): HelpAnswer {
  const text = stripHtmlToPlain(html);
  return { title, text: text || (title && findLocalAnswer(title)) };
}

const formatFaqHit = ({ question, answer }: HelpFaq) => toHelpAnswer(readText(question), answer);

function formatDarenHit({ category_name, title, content }: DarenRule): HelpAnswer {
  const category = readText(category_name) && `【${readText(category_name)}】`;
  return toHelpAnswer(`${category} ${readText(title)}`.trim(), content);
}

/** Returns the automatic reply to a question, without asking the server. */
export function getIdleAutoReply(text: string): string {
  const question = text.toLowerCase();
  if (/人工|客服|在线/.test(question)) return HOW_TO_REACH_AGENT;
  if (ABOUT_TALENTS.test(question))
    return '您可在下方快捷问题中查看「达人规则」相关条目，或直接输入关键词（如佣金、推广）搜索；也可点击「联系人工」进一步咨询。';
  return findLocalAnswer(question);
}

/** Returns the app's own answer to a common question. For other questions, returns a hint to contact an agent. */
function findLocalAnswer(userQuestion: string): string {
  const known = LOCAL_FAQS.find(([question]) => userQuestion.includes(question.replace(/[？?]/g, '')));
  return known?.[1] ?? '感谢您的咨询。如需更详细的解答，请点击下方的"联系人工"按钮连接在线客服。';
}
