import { Chat } from '../chat/Chat';
import { addDemoData as addChatDemoData } from '../chat/demoData';
import { daysAgo } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { seededRandom } from '../core/seededRandom';
import type { User } from '../core/users';
import type { Subject } from '../pictures/draw';
import { pictureUrl } from '../pictures/urls';
import { addDemoData as addTalentDemoData } from '../talents/demoData';
import { PostedVideos } from './PostedVideos';

/** The recorded clips, and titles for videos that use them. */
const CLIPS: [clip: Subject, titles: string[]][] = [
  ['hotpot', ['贵阳一下雨，就该围着一口火锅！山城记忆，鸳鸯锅底', '毛肚七上八下，一秒都不能多', '豆米火锅，越煮越香']],
  ['noodles', ['六点排队的肠旺面，值不值', '下山之后的第一碗面，所有人都安静了', '素粉的辣椒，是自己舂的']],
  ['fish', ['凯里红酸汤，酸到第三口才懂', '一条江团，三种吃法', '']],
  ['coffee', ['云南小粒手冲，第一口像橘子', '拉花练了三年，今天终于像只天鹅', '周末咖啡局，来晚了没座']],
  ['cake', ['草莓蛋糕，切开的那一刻', '烘焙店凌晨四点的灯', '吐司出炉，整条街都香了']],
  ['flowers', ['周四到的花，今天开得最好', '给妈妈包一束，不用挑日子', '花店老板的一天']],
];

/** Adds 50 videos of 阿哲探店, 30 of three other users, and three unpublished ones of 林晓雨. Also adds followers. */
export function addDemoData(server: LocalServer): void {
  server.addDemoDataOnce(addChatDemoData);
  server.addDemoDataOnce(addTalentDemoData);
  const { users } = server;
  const postedVideos = server.getState(PostedVideos);
  const chat = server.getState(Chat);
  const findUser = (uuid: string) => users.findByUuid(uuid)!;
  const azhe = findUser('person-azhe');
  const lin = findUser('person-lin');
  const others = ['person-wang', 'person-xu', 'person-he'].map(findUser);
  // This user accepts all friend requests. Most others have to confirm them.
  chat.contacts.relationsOf('person-wang').addOption = 0;

  const post = (author: User, index: number, isInFeed: boolean, hoursAgo: number, subject = index) => {
    const [clip, titles] = CLIPS[subject % CLIPS.length]!;
    const views = Math.floor(seededRandom('views', author.profile.uuid, index) ** 3 * 60_000);
    return postedVideos.add({
      author,
      title: titles[Math.floor(subject / CLIPS.length) % titles.length]!,
      videoUrl: `/videos/${clip}.mp4`,
      cover: pictureUrl(clip, 'film'),
      seconds: 4,
      status: 1,
      isInFeed,
      views,
      likes: Math.floor(seededRandom('likes', author.profile.uuid, index) * 0.2 * views),
      at: new Date(Date.now() - hoursAgo * 3_600_000),
    });
  };
  for (let index = 49; index >= 0; index -= 1) post(azhe, index, index < 14, 2 + 9 * index);
  for (let index = 29; index >= 0; index -= 1) {
    const hoursAgo = 5.5 + 4 * index;
    // Choose the dish so that neighbouring videos never show the same one, neither in the feed nor on an author's page.
    const subject = Math.floor((hoursAgo - 2) / 9) + 2 + ((3 * index) % 4) + 6 * index;
    post(others[index % 3]!, index, true, hoursAgo, subject);
  }
  const [newest, second, third] = postedVideos.findPublished();
  Object.assign(newest!, { views: 38_600, likes: 2846 });
  Object.assign(second!, { views: 0, likes: 0 });
  Object.assign(third!, { views: 96_500, likes: 12_400 });
  // Let one video fail to load, but none of the first ones in the feed.
  postedVideos.findPublished()[11]!.videoUrl = '/videos/gone.mp4';

  const own = (title: string, days: number, status: 0 | 2, reason?: string) =>
    Object.assign(post(lin, days, false, 24 * days), {
      title,
      status,
      reason,
      at: daysAgo(days, '18:20:00'),
      // Nobody else can see unpublished videos.
      views: 0,
      likes: 0,
    });
  own('周末咖啡市集，喝了一整天', 9, 2, '画面含有其他平台的水印，请去除后重新提交');
  own('这碗粉比我的脸还大', 7, 2, '文案含有联系方式');
  own('从黔灵山下来，先嗦一碗粉', 1, 0);

  const crowd = users.all().filter((each) => each !== lin && !each.demoPurpose && each !== azhe);
  for (const each of crowd.slice(-24)) postedVideos.setFollowing(lin, each, true);
  for (const each of crowd.slice(-6)) postedVideos.setFollowing(each, lin, true);
  postedVideos.setFollowing(azhe, lin, true);
  postedVideos.setFollowing(lin, others[1]!, true);
  for (const each of crowd.slice(0, 45)) postedVideos.setFollowing(each, azhe, true);
}
