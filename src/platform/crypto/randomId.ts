/*
 * Creates random ids as UUIDs with the generator of `expo-crypto`.
 */
import { randomUUID } from 'expo-crypto';

export const createRandomId = () => randomUUID();
