import type { TalentOrderRow } from '../../api/base/talentCampaigns';
import { readId, readNumber, readText, readTexts, type Id } from '../../api/core/fields';
import { parseToDate } from '../formats/displayDate';

/**
 * These functions read the orders of group buys and bargains. They return undefined for a value that is missing or
 * null.
 */

export const readOptionalNumber = (value: unknown): number | undefined => readNumber(value) ?? undefined;

export const readOptionalText = (value: unknown): string | undefined => readText(value) || undefined;

/** Returns undefined for 0, because valid ids start at 1. */
export function readPositiveId(value: unknown): Id | undefined {
  const id = readId(value);
  return /^[1-9]\d*$/.test(String(id)) ? id : undefined;
}

/** Returns a timestamp in milliseconds. The server sends a number, or a text such as "2025-03-07 09:05:00". */
export const readTimestamp = (value: unknown): number | undefined =>
  readOptionalNumber(value) ?? parseToDate(value)?.getTime();

/** Returns the image URLs of a product cover. The server sends a single URL, or several as a JSON list. */
export function parseTalentProductCoverImages(value: unknown): string[] {
  const text = readText(value);
  if (text.startsWith('[')) {
    try {
      return readTexts((JSON.parse(text) as unknown[]).filter((each) => typeof each === 'string'));
    } catch {
      // The text isn't a JSON list, so use it as a single URL.
    }
  }
  return text ? [text] : [];
}

export function readOrderImages(
  images: TalentOrderRow['images'],
  cover: unknown,
): { image: string; images?: string[] } {
  const all = Array.isArray(images) && images.length > 0 ? images : parseTalentProductCoverImages(cover);
  return { image: readText(cover) || readText(all[0]), images: all.length > 0 ? all : undefined };
}
