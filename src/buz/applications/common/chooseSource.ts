import { presentAlert } from '../../../platform/alerts/alert';

/**
 * Somebody wants to mend an application while a draft is there: which of the two do they mean? Closing the question
 * changes nothing.
 */
export const chooseSource = (
  message = '检测到本地有未提交的申请草稿，可继续编辑，或载入本次拒绝对应的申请资料。',
): Promise<'draft' | 'record' | undefined> =>
  new Promise((resolve) =>
    presentAlert(
      '发现未提交的草稿',
      message,
      [
        { text: '载入申请资料', onPress: () => resolve('record') },
        { text: '继续草稿', onPress: () => resolve('draft') },
      ],
      { cancelable: true, onDismiss: () => resolve(undefined) },
    ),
  );
