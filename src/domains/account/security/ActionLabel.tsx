import { AppText } from '../../../components/base/AppText';

/** Text at the end of a row that says what a press does, such as 绑定 (link). */
export const ActionLabel = ({ label }: { label: string }) => (
  <AppText kind="small" strong color="accentText">
    {label}
  </AppText>
);
