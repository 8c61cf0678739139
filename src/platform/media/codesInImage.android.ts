/*
 * Finds the codes in an image through the native `CodeReader` module, looked up at each call.
 */
import { requireNativeModule } from 'expo';

interface CodeReader {
  readCodes: (picture: string) => Promise<string[]>;
}

export const canFindBarcodesInImages = true;

export const readCodesInImage = (uri: string): Promise<string[]> =>
  requireNativeModule<CodeReader>('CodeReader').readCodes(uri);
