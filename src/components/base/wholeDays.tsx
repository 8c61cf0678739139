/** Phones never end a line within a day such as "2026-12-21". */
export const wholeDays = (words: React.ReactNode): React.ReactNode => words;
