import { AppText } from '../../../components/base/AppText';

/** At the end of a row: what a press on it does. */
export const ActionWord = ({ word }: { word: string }) => (
  <AppText kind="small" strong color="accentText">
    {word}
  </AppText>
);
