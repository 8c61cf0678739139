import type { TalentAssessmentQuestion } from '../../../api/base/talentAssessment';
import { readText } from '../../../api/core/fields';

export const ASSESSMENT_OPTIONS = [
  { letter: 'A', field: 'option_a' },
  { letter: 'B', field: 'option_b' },
  { letter: 'C', field: 'option_c' },
  { letter: 'D', field: 'option_d' },
] as const;

export type OptionLetter = (typeof ASSESSMENT_OPTIONS)[number]['letter'];

const isLetter = (text: string): text is OptionLetter => ASSESSMENT_OPTIONS.some(({ letter }) => letter === text);

const sortUnique = (letters: OptionLetter[]) => [...new Set(letters)].toSorted();

/** Returns the correct options of a question. The server sends them as a list, or as text such as "a,c". */
export function normalizeOptLetters(value: unknown): OptionLetter[] {
  const parts: unknown[] = typeof value === 'string' ? [...value] : Array.isArray(value) ? value : [];
  return sortUnique(parts.map((part) => readText(part).toUpperCase()).filter(isLetter));
}

/** Returns the chosen options after a press on `letter`. Without `multiple`, the new option replaces the old one. */
export function toggleLetterSelection(chosen: OptionLetter[], letter: OptionLetter, multiple: boolean): OptionLetter[] {
  if (!multiple) return [letter];
  return chosen.includes(letter) ? chosen.filter((each) => each !== letter) : sortUnique([...chosen, letter]);
}

export const lettersEqual = (one: OptionLetter[], other: OptionLetter[]) =>
  sortUnique(one).join() === sortUnique(other).join();

/** Returns the id as text, because the server sometimes sends a number. */
export const getQuestionId = ({ id }: Pick<TalentAssessmentQuestion, 'id'>) => String(id);

export const joinLetters = (letters: OptionLetter[]) => letters.join('、');
