import { openShareSheet } from '../../platform/otherApps/shareSheet';
import { copyText } from '../copyText';

/** Opens the phone's share sheet. If there is none, copies the text, so that the user can paste it. */
export async function shareText(text: string, title: string): Promise<void> {
  if (!(await openShareSheet(text, title))) await copyText(text, '分享内容已复制，粘贴给朋友即可');
}
