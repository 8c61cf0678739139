import { decide, tellAndWait } from '../../platform/alerts/ask';
import { inBrief, named, type Matter } from '../../platform/alerts/matter';
import type { Deed } from './deed';

export interface Earlier {
  /** Missing where an earlier version of the app has kept it. */
  called?: string;
  /** It went through; otherwise nobody knows yet. */
  isDone: boolean;
}

/** The next one would be there beside the earlier one, and not in its place. */
export const isAdded = ({ costly, next }: Pick<Deed<unknown>, 'costly' | 'next'>): boolean =>
  costly === true || next === 'another' || next === 'repeat';

/**
 * Has people read how an earlier one stands, and say whether the one that they have just asked for is to follow. Undefined
 * when they have said nothing, and may not have read it.
 */
export function isStillWanted(
  deed: Deed<unknown>,
  matter: Matter,
  { called, isDone, isSame }: Earlier & { /** With the same content. */ isSame: boolean },
): Promise<boolean | undefined> {
  const { where, next } = deed;
  const which = called ? `${inBrief(called)}，` : '';
  if (!isDone) {
    const text = `${which}可能已经提交成功。请先到「${where}」查看，以免重复提交。仍要提交这一次的内容吗？`;
    return decide(matter, '上一次提交还没有结果', text, { yes: '仍要提交', no: '暂不提交', doubtful: true });
  }
  if (isSame) {
    const text = `${which}可到「${where}」查看，本次没有重复提交。还要再提交一次吗？`;
    return decide(matter, '上一次提交已经成功', text, { yes: '再提交一次', no: '不用了', doubtful: true });
  }
  const title = '上一次提交的内容已经成功';
  const place = `${which}可到「${where}」查看。`;
  if (!next)
    return tellAndWait(matter, title, `${place}这一次改动的内容没有提交。`, [{ text: '知道了' }]).then(() => false);
  const text = `${place}这一次的内容还没有提交，要继续提交吗？`;
  return decide(matter, title, text, { yes: '继续提交', no: '暂不提交', doubtful: isAdded(deed) });
}

/** The same for people who have only come back, and may not be able to ask for another one. `look` leads to where it is. */
export const tellHowItStands = ({ called, isDone }: Earlier, where: string, look: () => void): Promise<void> => {
  const [title, words] = isDone
    ? ['上一次提交已经成功', `可到「${where}」查看。`]
    : ['上一次提交还没有结果', `可能已经提交成功。请先到「${where}」查看，以免重复提交。`];
  return tellAndWait(named(called ?? '', where), title, [called && inBrief(called), words].filter(Boolean).join('，'), [
    { text: '去查看', onPress: look },
    { text: '知道了' },
  ]);
};
