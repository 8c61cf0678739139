import { Chat } from '../chat/Chat';
import { demonstration as friends } from '../chat/demonstration';
import { daysAgo } from '../core/localTime';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';
import { share } from '../core/share';
import type { Subject } from '../pictures/draw';
import { pictureOf } from '../pictures/urls';
import { demonstration as referrals } from '../talents/demonstration';
import { Films } from './Films';

/** The clips that were filmed, and what people write under them. */
const CLIPS: [clip: Subject, titles: string[]][] = [
  ['hotpot', ['贵阳一下雨，就该围着一口火锅！山城记忆，鸳鸯锅底', '毛肚七上八下，一秒都不能多', '豆米火锅，越煮越香']],
  ['noodles', ['六点排队的肠旺面，值不值', '下山之后的第一碗面，所有人都安静了', '素粉的辣椒，是自己舂的']],
  ['fish', ['凯里红酸汤，酸到第三口才懂', '一条江团，三种吃法', '']],
  ['coffee', ['云南小粒手冲，第一口像橘子', '拉花练了三年，今天终于像只天鹅', '周末咖啡局，来晚了没座']],
  ['cake', ['草莓蛋糕，切开的那一刻', '烘焙店凌晨四点的灯', '吐司出炉，整条街都香了']],
  ['flowers', ['周四到的花，今天开得最好', '给妈妈包一束，不用挑日子', '花店老板的一天']],
];

/** 阿哲探店 films a lot, three others now and then. */
export function demonstration(platform: Platform): void {
  platform.once(friends);
  platform.once(referrals);
  const { people } = platform;
  const films = platform.of(Films);
  const chat = platform.of(Chat);
  const person = (uuid: string) => people.withUuid(uuid)!;
  const azhe = person('person-azhe');
  const lin = person('person-lin');
  const others = ['person-wang', 'person-xu', 'person-he'].map(person);
  // He lets everybody in; the others want to be asked.
  chat.contacts.of('person-wang').addOption = 0;

  const post = (author: Person, index: number, isInFeed: boolean, hoursAgo: number, subject = index) => {
    const [clip, titles] = CLIPS[subject % CLIPS.length]!;
    const views = Math.floor(share('views', author.profile.uuid, index) ** 3 * 60_000);
    return films.add({
      author,
      title: titles[Math.floor(subject / CLIPS.length) % titles.length]!,
      videoUrl: `/videos/${clip}.mp4`,
      cover: pictureOf(clip, 'film'),
      seconds: 4,
      status: 1,
      isInFeed,
      views,
      likes: Math.floor(share('likes', author.profile.uuid, index) * 0.2 * views),
      at: new Date(Date.now() - hoursAgo * 3_600_000),
    });
  };
  for (let index = 49; index >= 0; index -= 1) post(azhe, index, index < 14, 2 + 9 * index);
  for (let index = 29; index >= 0; index -= 1) {
    const hoursAgo = 5.5 + 4 * index;
    // Two or three of theirs lie between two of his. Neighbours never show the same dish, here and on each author's page.
    const subject = Math.floor((hoursAgo - 2) / 9) + 2 + ((3 * index) % 4) + 6 * index;
    post(others[index % 3]!, index, true, hoursAgo, subject);
  }
  const [newest, second, third] = films.published();
  Object.assign(newest!, { views: 38_600, likes: 2846 });
  Object.assign(second!, { views: 0, likes: 0 });
  Object.assign(third!, { views: 96_500, likes: 12_400 });
  // One that doesn't load any more, behind what people look at first.
  films.published()[11]!.videoUrl = '/videos/gone.mp4';

  const own = (title: string, days: number, status: 0 | 2, reason?: string) =>
    Object.assign(post(lin, days, false, 24 * days), {
      title,
      status,
      reason,
      at: daysAgo(days, '18:20:00'),
      // Nobody else has seen it.
      views: 0,
      likes: 0,
    });
  own('周末咖啡市集，喝了一整天', 9, 2, '画面含有其他平台的水印，请去除后重新提交');
  own('这碗粉比我的脸还大', 7, 2, '文案含有联系方式');
  own('从黔灵山下来，先嗦一碗粉', 1, 0);

  const crowd = people.all().filter((each) => each !== lin && !each.demonstrates && each !== azhe);
  for (const each of crowd.slice(-24)) films.follow(lin, each, true);
  for (const each of crowd.slice(-6)) films.follow(each, lin, true);
  films.follow(azhe, lin, true);
  films.follow(lin, others[1]!, true);
  for (const each of crowd.slice(0, 45)) films.follow(each, azhe, true);
}
