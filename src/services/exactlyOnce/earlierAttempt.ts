import { nameDialogOrigin, shortenName, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlertAndWait, showYesNoDialog } from '../../platform/alerts/dialogs';
import type { ExactlyOnceAction } from './exactlyOnceAction';

export interface EarlierAttempt {
  actionName: string;
  /** Whether the attempt has succeeded. If false, its outcome is unknown. */
  isDone: boolean;
}

/**
 * Whether sending the action again would add a second one, such as another withdrawal, instead of replacing the first.
 */
export const wouldHappenTwiceIfResent = ({
  movesMoney,
  followUp,
}: Pick<ExactlyOnceAction<unknown>, 'movesMoney' | 'followUp'>): boolean =>
  movesMoney === true || followUp === 'another' || followUp === 'repeat';

/**
 * Tells the user how an earlier attempt ended, and asks whether to send the new one anyway. Returns undefined if the
 * user didn't answer.
 *
 * If the earlier attempt succeeded and the server accepts nothing more after that, the user only gets a message, and
 * the result is false.
 */
export function confirmSendAnyway(
  action: ExactlyOnceAction<unknown>,
  origin: DialogOrigin,
  { actionName, isDone, hasSameContent }: EarlierAttempt & { hasSameContent: boolean },
): Promise<boolean | undefined> {
  const { whereToCheck, followUp } = action;
  const namePrefix = `${shortenName(actionName)}，`;
  if (!isDone) {
    const text = `${namePrefix}可能已经提交成功。请先到「${whereToCheck}」查看，以免重复提交。仍要提交这一次的内容吗？`;
    return showYesNoDialog(origin, '上一次提交还没有结果', text, { yes: '仍要提交', no: '暂不提交', preferNo: true });
  }
  if (hasSameContent) {
    const text = `${namePrefix}可到「${whereToCheck}」查看，本次没有重复提交。还要再提交一次吗？`;
    return showYesNoDialog(origin, '上一次提交已经成功', text, { yes: '再提交一次', no: '不用了', preferNo: true });
  }
  const title = '上一次提交的内容已经成功';
  const checkText = `${namePrefix}可到「${whereToCheck}」查看。`;
  if (!followUp)
    return showAlertAndWait(origin, title, `${checkText}这一次改动的内容没有提交。`, [{ text: '知道了' }]).then(
      () => false,
    );
  const text = `${checkText}这一次的内容还没有提交，要继续提交吗？`;
  return showYesNoDialog(origin, title, text, {
    yes: '继续提交',
    no: '暂不提交',
    preferNo: wouldHappenTwiceIfResent(action),
  });
}

/**
 * Shows the result of an earlier attempt to a user who comes back to the page. The button 去查看 (check) calls
 * `openRecords`.
 */
export const showEarlierResult = (
  { actionName, isDone }: EarlierAttempt,
  whereToCheck: string,
  openRecords: () => void,
): Promise<void> => {
  const [title, text] = isDone
    ? ['上一次提交已经成功', `可到「${whereToCheck}」查看。`]
    : ['上一次提交还没有结果', `可能已经提交成功。请先到「${whereToCheck}」查看，以免重复提交。`];
  return showAlertAndWait(nameDialogOrigin(actionName, whereToCheck), title, `${shortenName(actionName)}，${text}`, [
    { text: '去查看', onPress: openRecords },
    { text: '知道了' },
  ]);
};
