import { randomUUID } from 'expo-crypto';

/** A text that nobody can guess. */
export const randomText = () => randomUUID();
