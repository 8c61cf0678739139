/** A browser brings the field in use into view by itself. */
export { ScrollView as FormScroll } from 'react-native';
