import { presentAlert } from '../../../platform/alerts/alert';

/**
 * Asks which data to open when the user corrects a rejected application but also has an unsent draft. Returns undefined
 * if the user closes the dialog.
 */
export const askDraftOrRecord = (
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
