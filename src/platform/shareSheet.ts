import { Share } from 'react-native';

/** The phone's own choice of apps to send a text with. */
export async function openShareSheet(message: string, title: string): Promise<void> {
  await Share.share({ message, title }, { dialogTitle: title });
}
