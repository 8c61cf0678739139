import { scanFromURLAsync } from 'expo-camera';

/** In pictures an iPhone finds QR codes only; its camera reads all. */
export const findsBarcodesInPictures: boolean = false;

/** The texts of the codes in a picture. */
export const readCodesInPicture = async (uri: string): Promise<string[]> =>
  (await scanFromURLAsync(uri, ['qr'])).map(({ data }) => data);
