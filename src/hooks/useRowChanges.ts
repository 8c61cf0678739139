import { useRef } from 'react';

/** Undefined takes the row away. */
export type RowChange<T> = (item: T) => T | undefined;

export const changeRows = <T>(items: T[], change: RowChange<T>): T[] => items.flatMap((item) => change(item) ?? []);

/** What people change while a list comes anew holds for that, too: it may have left the platform before. */
export function useRowChanges<T>() {
  const made = useRef<RowChange<T>[]>([]);
  return {
    /** A list is being asked for. */
    forget: () => {
      made.current = [];
    },
    add: (change: RowChange<T>) => void made.current.push(change),
    applyTo: (items: T[]) => made.current.reduce(changeRows, items),
  };
}
