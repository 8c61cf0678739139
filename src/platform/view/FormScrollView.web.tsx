/** Browsers scroll to the focused field by themselves. */
export { ScrollView as FormScrollView } from 'react-native';
