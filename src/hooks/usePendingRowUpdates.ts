import { useRef } from 'react';

/** Returns the changed row, or undefined to remove it. */
export type RowUpdate<T> = (item: T) => T | undefined;

export const applyRowUpdate = <T>(items: T[], update: RowUpdate<T>): T[] => items.flatMap((item) => update(item) ?? []);

/**
 * Remembers the changes that the user makes while a list is loading. The server may have sent its response before them,
 * so they are applied to the new rows, too.
 */
export function usePendingRowUpdates<T>() {
  const updates = useRef<RowUpdate<T>[]>([]);
  return {
    /** Forgets the remembered changes. Call this when a new request for the list starts. */
    clear: () => {
      updates.current = [];
    },
    add: (update: RowUpdate<T>) => void updates.current.push(update),
    applyTo: (items: T[]) => updates.current.reduce(applyRowUpdate, items),
  };
}
