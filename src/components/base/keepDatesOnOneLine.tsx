/** Phones don't need this function: they never break a line within a date such as 2026-12-21. */
export const keepDatesOnOneLine = (text: React.ReactNode): React.ReactNode => text;
