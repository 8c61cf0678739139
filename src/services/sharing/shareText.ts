import { openShareSheet } from '../../platform/otherApps/shareSheet';
import { copyText } from '../copyText';

/** Sends a text with an app of the user's choice; where nothing offers one, it is copied for them to paste. */
export async function shareText(text: string, title: string): Promise<void> {
  if (!(await openShareSheet(text, title))) await copyText(text, '分享内容已复制，粘贴给朋友即可');
}
