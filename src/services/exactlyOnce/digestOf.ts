import { sha256 } from '@noble/hashes/sha2';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils';

/** By which the same data is known again without being kept. */
export const digestOf = (data: unknown): string => bytesToHex(sha256(utf8ToBytes(JSON.stringify(data ?? null))));
