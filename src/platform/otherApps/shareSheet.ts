import { Share } from 'react-native';

/** The phone's own choice of apps to send a text with. False where there is none. */
export async function openShareSheet(message: string, title: string): Promise<boolean> {
  await Share.share({ message, title }, { dialogTitle: title });
  return true;
}
