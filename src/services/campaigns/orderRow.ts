import type { TalentOrderRow } from '../../api/base/talentCampaigns';
import { readId, readNumber, readText, readTexts, type Id } from '../../api/core/fields';
import { parseToDate } from '../formats/displayDate';

/** What the readers of both campaigns' orders share. Nothing and null both count as not given. */

export const numberIn = (value: unknown): number | undefined => readNumber(value) ?? undefined;

export const textIn = (value: unknown): string | undefined => readText(value) || undefined;

/** An id counts from 1. */
export function idIn(value: unknown): Id | undefined {
  const id = readId(value);
  return /^[1-9]\d*$/.test(String(id)) ? id : undefined;
}

/** Milliseconds, or the moment of a date that was sent as text. */
export const instantIn = (value: unknown): number | undefined => numberIn(value) ?? parseToDate(value)?.getTime();

/** The addresses in a cover: a single one, or a list of them written as JSON. */
export function parseTalentProductCoverImages(value: unknown): string[] {
  const text = readText(value);
  if (text.startsWith('[')) {
    try {
      return readTexts((JSON.parse(text) as unknown[]).filter((each) => typeof each === 'string'));
    } catch {
      // Broken on its way, or no list at all.
    }
  }
  return text ? [text] : [];
}

export function picturesIn(images: TalentOrderRow['images'], cover: unknown): { image: string; images?: string[] } {
  const all = Array.isArray(images) && images.length > 0 ? images : parseTalentProductCoverImages(cover);
  return { image: readText(cover) || readText(all[0]), images: all.length > 0 ? all : undefined };
}
