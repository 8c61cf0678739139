import { sha256 } from '@noble/hashes/sha2';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils';

/** Returns a hash by which the same data is recognised later, so that the data itself needn't be stored. */
export const digestOf = (data: unknown): string => bytesToHex(sha256(utf8ToBytes(JSON.stringify(data ?? null))));
