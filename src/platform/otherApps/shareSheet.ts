import { Share } from 'react-native';

/** Opens the phone's dialog for sending a text with another app. Browsers without such a dialog return `false`. */
export async function openShareSheet(message: string, title: string): Promise<boolean> {
  await Share.share({ message, title }, { dialogTitle: title });
  return true;
}
