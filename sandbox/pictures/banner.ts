/*
 * Turns short records of text, colours and a subject into wide SVG pictures. `drawBanner` paints
 * the gradient and two pale circles first, then the subject on the right and the text on the left,
 * and last the button unless the banner is `plain`. Nothing is drawn on loading; `banners` holds
 * only data.
 */
import { shopDrawings, type Subject } from './draw';
import { circle, softShadow } from './shapes';

/**
 * The title and line go into the SVG unescaped, so they must not contain characters such as & or
 * <.
 */
interface Banner {
  title: string;
  line: string;
  /**
   * Must name a food or service drawing. The type also admits terminals, but `shopDrawings` has
   * none.
   */
  subject: Subject;
  /**
   * Runs from the top left to the bottom right. The first colour is also that of the button's
   * text.
   */
  colours: [string, string];
  /** Leaves out the button, for banners that open nothing. */
  plain?: boolean;
}

/** Wide pictures for the top of pages, by the name in their URL. */
export const banners: Record<string, Banner> = {
  sourSoup: { title: '一碗酸汤', line: '暖和整个贵阳的冬天', subject: 'fish', colours: ['#E8532B', '#FFA24D'] },
  coffee: { title: '周末咖啡局', line: '两人同行，第二杯半价', subject: 'coffee', colours: ['#6B4A33', '#C08A5A'] },
  winter: { title: '冬日嗦粉季', line: '每天一碗，暖到春天', subject: 'noodles', colours: ['#B5402B', '#F08A4B'] },
  merchants: {
    title: '商家课堂',
    line: '开店、收款、分红，一次讲清',
    subject: 'market',
    colours: ['#2F6B5E', '#7FBFA0'],
  },
  members: { title: '会员专享', line: '钻石兑好物，每周上新', subject: 'cake', colours: ['#8E4A8B', '#E58AB0'] },
  race: { title: '步步高升', line: '每升一级，都算数', subject: 'cake', colours: ['#C2410C', '#F6A04D'], plain: true },
};

export const drawBanner = ({ title, line, subject, colours: [from, to], plain }: Banner) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 780 440" width="780" height="440" font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif">
<defs>${softShadow}<linearGradient id="wide" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
<rect width="780" height="440" fill="url(#wide)"/>${circle(640, 60, 210, 'rgba(255,255,255,.13)')}${circle(720, 380, 150, 'rgba(255,255,255,.1)')}
<g transform="translate(590 214) rotate(-6) scale(.98)">${shopDrawings[subject]!('banner')}</g>
<text x="48" y="186" font-size="56" font-weight="800" fill="#FFFFFF">${title}</text>
<text x="50" y="242" font-size="27" fill="rgba(255,255,255,.92)">${line}</text>
${plain ? '' : button(from)}</svg>`;

/**
 * The radius of 26 is half the height, which makes the ends round. The text is centred at 126,
 * which is 48 plus half of 156.
 */
const button = (colour: string) =>
  `<rect x="48" y="280" width="156" height="52" rx="26" fill="#FFFFFF"/><text x="126" y="315" text-anchor="middle" font-size="24" font-weight="700" fill="${colour}">去看看</text>`;
