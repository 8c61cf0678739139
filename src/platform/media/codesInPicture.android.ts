/*
 * Passes a picture's URI to the native `CodeReader` module, which is looked up at each call.
 */
import { requireNativeModule } from 'expo';

interface CodeReader {
  readCodes: (picture: string) => Promise<string[]>;
}

export const findsBarcodesInPictures = true;

export const readCodesInPicture = (uri: string): Promise<string[]> =>
  requireNativeModule<CodeReader>('CodeReader').readCodes(uri);
