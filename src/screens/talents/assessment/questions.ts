import type { TalentAssessmentQuestion } from '../../../api/base/talentAssessment';
import { readText } from '../../../api/core/fields';

export const ASSESSMENT_OPTIONS = [
  { letter: 'A', field: 'option_a' },
  { letter: 'B', field: 'option_b' },
  { letter: 'C', field: 'option_c' },
  { letter: 'D', field: 'option_d' },
] as const;

export type Letter = (typeof ASSESSMENT_OPTIONS)[number]['letter'];

const isLetter = (text: string): text is Letter => ASSESSMENT_OPTIONS.some(({ letter }) => letter === text);

const inOrder = (letters: Letter[]) => [...new Set(letters)].toSorted();

/** The right choices of a question, which come as a list or as one text such as "a,c". */
export function normalizeOptLetters(value: unknown): Letter[] {
  const parts: unknown[] = typeof value === 'string' ? [...value] : Array.isArray(value) ? value : [];
  return inOrder(parts.map((part) => readText(part).toUpperCase()).filter(isLetter));
}

/** What is chosen after a press on an option: one at a time, or any number of them. */
export function toggleLetterSelection(chosen: Letter[], letter: Letter, multiple: boolean): Letter[] {
  if (!multiple) return [letter];
  return chosen.includes(letter) ? chosen.filter((each) => each !== letter) : inOrder([...chosen, letter]);
}

export const lettersEqual = (one: Letter[], other: Letter[]) => inOrder(one).join() === inOrder(other).join();

/** Ids come as numbers in one place and as text in another. */
export const idOf = ({ id }: Pick<TalentAssessmentQuestion, 'id'>) => String(id);

export const inWords = (letters: Letter[]) => letters.join('、');
