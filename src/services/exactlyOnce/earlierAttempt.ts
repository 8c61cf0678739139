import { nameDialogOrigin, shortenName, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlertAndWait, showYesNoDialog } from '../../platform/alerts/dialogs';
import type { ExactlyOnceAction } from './exactlyOnceAction';

export interface EarlierAttempt {
  /** Missing where an earlier version of the app has kept it. */
  called?: string;
  /** It went through; otherwise nobody knows yet. */
  isDone: boolean;
}

/** The next one would be there beside the earlier one, and not in its place. */
export const createsAnother = ({
  movesMoney,
  followUp,
}: Pick<ExactlyOnceAction<unknown>, 'movesMoney' | 'followUp'>): boolean =>
  movesMoney === true || followUp === 'another' || followUp === 'repeat';

/**
 * Has people read how an earlier one stands, and say whether the one that they have just asked for is to follow. Undefined
 * when they have said nothing, and may not have read it.
 */
export function confirmDespiteEarlier(
  action: ExactlyOnceAction<unknown>,
  origin: DialogOrigin,
  { called, isDone, isSame }: EarlierAttempt & { /** With the same content. */ isSame: boolean },
): Promise<boolean | undefined> {
  const { whereToCheck, followUp } = action;
  const which = called ? `${shortenName(called)}，` : '';
  if (!isDone) {
    const text = `${which}可能已经提交成功。请先到「${whereToCheck}」查看，以免重复提交。仍要提交这一次的内容吗？`;
    return showYesNoDialog(origin, '上一次提交还没有结果', text, { yes: '仍要提交', no: '暂不提交', preferNo: true });
  }
  if (isSame) {
    const text = `${which}可到「${whereToCheck}」查看，本次没有重复提交。还要再提交一次吗？`;
    return showYesNoDialog(origin, '上一次提交已经成功', text, { yes: '再提交一次', no: '不用了', preferNo: true });
  }
  const title = '上一次提交的内容已经成功';
  const place = `${which}可到「${whereToCheck}」查看。`;
  if (!followUp)
    return showAlertAndWait(origin, title, `${place}这一次改动的内容没有提交。`, [{ text: '知道了' }]).then(
      () => false,
    );
  const text = `${place}这一次的内容还没有提交，要继续提交吗？`;
  return showYesNoDialog(origin, title, text, { yes: '继续提交', no: '暂不提交', preferNo: createsAnother(action) });
}

/** The same for people who have only come back, and may not be able to ask for another one. `look` leads to where it is. */
export const showEarlierResult = (
  { called, isDone }: EarlierAttempt,
  where: string,
  look: () => void,
): Promise<void> => {
  const [title, words] = isDone
    ? ['上一次提交已经成功', `可到「${where}」查看。`]
    : ['上一次提交还没有结果', `可能已经提交成功。请先到「${where}」查看，以免重复提交。`];
  return showAlertAndWait(
    nameDialogOrigin(called ?? '', where),
    title,
    [called && shortenName(called), words].filter(Boolean).join('，'),
    [{ text: '去查看', onPress: look }, { text: '知道了' }],
  );
};
