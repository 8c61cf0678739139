import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import type { DarenRule, HelpFaq } from '../../api/help/helpCentre';
import { stripHtmlToPlain } from '../formats/stripHtmlToPlain';
import { HOW_TO_REACH } from './words';

/** What the app can answer by itself, also without a network. */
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

export interface Answer {
  /** The question that it belongs to. */
  title?: string;
  text: string;
  /** Questions that are near to it. */
  related?: string[];
}

const ABOUT_TALENTS = /达人|带货|佣金|推广|分润|入驻|创作者|直播/;
const MOST_QUESTIONS = 18;

const rowsOf = <T extends object>({ success, data }: ApiResult<T[]>): T[] => (success ? readRows(data) : []);
const questionsOf = (faqs: HelpFaq[]) => faqs.map(({ question }) => readText(question));
const titlesOf = (rules: DarenRule[]) => rules.map(({ title }) => readText(title));
const distinct = (texts: string[]) => [...new Set(texts.filter((text) => text !== ''))];

/** What people ask most: the platform's questions and rules, else those that the app answers itself. */
export async function loadQuickQuestions(): Promise<string[]> {
  const [faqs, rules] = await Promise.all([
    apiService.getHelpFaqs({ platform: 'life' }),
    apiService.getDarenRules({ platform: 'life' }),
  ]);
  const questions = distinct([
    ...questionsOf(rowsOf(faqs).slice(0, 12)),
    ...titlesOf(rowsOf(rules).slice(0, 10)),
  ]).slice(0, MOST_QUESTIONS);
  return questions.length > 0 ? questions : LOCAL_QUESTIONS;
}

/** The best answer that the help centre has, and what else may be of use. */
export async function answerTo(text: string): Promise<Answer> {
  const question = text.trim();
  const [foundFaqs, foundRules] = await Promise.all([
    apiService.searchHelpFaqs(question, 'life'),
    apiService.searchDarenRules(question, 'life'),
  ]);
  const faqs = rowsOf(foundFaqs);
  const rules = rowsOf(foundRules);
  const isRule = rules.length > 0 && (ABOUT_TALENTS.test(question) || faqs.length === 0);
  const answer = isRule ? formatDarenHit(rules[0]!) : faqs[0] && formatFaqHit(faqs[0]);
  if (!answer?.text) return { text: getIdleAutoReply(question) };
  const related = isRule
    ? [...titlesOf(rules.slice(1, 5)), ...questionsOf(faqs.slice(0, 4))]
    : [...questionsOf(faqs.slice(1, 4)), ...titlesOf(rules.slice(0, 4))];
  return { ...answer, related: distinct(related).slice(0, 4) };
}

/** What is explained by pictures alone has no words: people read who can help them instead. */
function titled(title: string, html: unknown): Answer {
  const text = stripHtmlToPlain(html);
  return { title, text: text || (title && ownAnswerTo(title)) };
}

const formatFaqHit = ({ question, answer }: HelpFaq) => titled(readText(question), answer);

function formatDarenHit({ category_name, title, content }: DarenRule): Answer {
  const category = readText(category_name) && `【${readText(category_name)}】`;
  return titled(`${category} ${readText(title)}`.trim(), content);
}

export function getIdleAutoReply(text: string): string {
  const asked = text.toLowerCase();
  if (/人工|客服|在线/.test(asked)) return HOW_TO_REACH;
  if (ABOUT_TALENTS.test(asked))
    return '您可在下方快捷问题中查看「达人规则」相关条目，或直接输入关键词（如佣金、推广）搜索；也可点击「联系人工」进一步咨询。';
  return ownAnswerTo(asked);
}

/** By the app itself, or by a person. */
function ownAnswerTo(asked: string): string {
  const known = LOCAL_FAQS.find(([question]) => asked.includes(question.replace(/[？?]/g, '')));
  return known?.[1] ?? '感谢您的咨询。如需更详细的解答，请点击下方的"联系人工"按钮连接在线客服。';
}
