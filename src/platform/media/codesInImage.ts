import { scanFromURLAsync } from 'expo-camera';

/**
 * Whether `readCodesInImage` also finds barcodes. On iPhones, it finds only QR codes, although the camera reads both.
 */
export const canFindBarcodesInImages: boolean = false;

export const readCodesInImage = async (uri: string): Promise<string[]> =>
  (await scanFromURLAsync(uri, ['qr'])).map(({ data }) => data);
