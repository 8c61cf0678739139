import { StyleSheet } from 'react-native';

/** Browsers always draw images at their full resolution. */
export const fullResolutionStyle = StyleSheet.absoluteFill;
