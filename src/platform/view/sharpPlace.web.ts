import { StyleSheet } from 'react-native';

/** A browser draws as many points of a picture as there are. */
export const sharpPlace = StyleSheet.absoluteFill;
