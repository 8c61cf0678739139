import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import { imService } from '../chat';
import { conversationStores } from '../chat/store/conversationStores';
import { NAMELESS, personName } from './personName';
import { readBlackList, readFriend, readFriends, type Friend } from './relations';

/** Somebody as the user knows them. */
export interface Person extends Friend {
  isFriend: boolean;
  isBlocked: boolean;
}

/** Who comes by a way that tells no name. */
const SOMEBODY = '好友';

/** `given` is what the way here told of them. Without an answer of chat nobody knows how the two stand. */
export async function readPerson(
  userId: string,
  given: { name: string; picture?: string },
): Promise<ApiResult<Person>> {
  const known = { ...given, name: personName(userId, given.name || SOMEBODY) };
  const [friends, blackList] = await Promise.all([readFriends(), readBlackList()]);
  if (!friends.data || !blackList.data) return { success: false, message: friends.message ?? blackList.message };
  const isThem = (friend: Friend) => friend.userId === userId;
  const friend = friends.data.find(isThem);
  const [person, phone] = await Promise.all([
    friend ?? readStranger(userId, known),
    friend?.phone || apiService.getFriendProfile(userId).then(({ data }) => readText(data?.phoneMasked)),
  ]);
  return {
    success: true,
    data: {
      ...person,
      ...(person.nickname === NAMELESS && !person.remark && { name: known.name, nickname: known.name }),
      picture: person.picture ?? known.picture,
      phone,
      isFriend: friend !== undefined,
      isBlocked: blackList.data.some(isThem),
    },
  };
}

async function readStranger(userId: string, { name, picture }: { name: string; picture?: string }): Promise<Friend> {
  const known = readFriend({ userID: userId, userProfile: { nickName: name, faceUrl: picture } });
  if (picture && ![SOMEBODY, NAMELESS].includes(name)) return known;
  const [info] = readRows((await apiService.getUsersBatchInfo([userId])).data?.list);
  const nickname = readText(info?.nickname) || known.nickname;
  return { ...known, nickname, name: nickname, picture: readText(info?.avatar) || known.picture };
}

/** Keeps somebody away, or lets them write again. A lost answer is looked up. */
export async function setBlocked(userId: string, wanted: boolean): Promise<boolean> {
  const isDone = await (wanted ? imService.addToBlackList([userId]) : imService.deleteFromBlackList([userId]));
  if (isDone) return true;
  const { data } = await readBlackList();
  return data !== undefined && data.some((each) => each.userId === userId) === wanted;
}

/** The chat with them goes too, also from a screen that is open below. */
export async function forgetChatWith(userId: string): Promise<void> {
  const talk = conversationStores.of(`c2c_${userId}`);
  await talk.clearHistory();
  await talk.delete();
  imService.requestConversationClear(talk.id);
}

/** Ends a friendship for both. */
export async function endFriendship(userId: string): Promise<ApiResult> {
  const answer = await apiService.deleteFriend(userId);
  if (!answer.outcomeUnknown) return answer;
  const { data } = await readFriends();
  if (!data) return { success: false, message: '暂未收到结果，请稍后到通讯录查看。' };
  return data.some((each) => each.userId === userId) ? answer : { success: true };
}
