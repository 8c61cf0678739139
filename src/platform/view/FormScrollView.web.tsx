/** A plain scroll view: browsers scroll to the focused field by themselves. */
export { ScrollView as FormScrollView } from 'react-native';
