import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { space } from '../../../components/tokens';

interface Props {
  title: string;
  hint?: string;
  children: React.ReactNode;
}

/** Fields that belong together. */
export const FormCard = ({ title, hint, children }: Props) => (
  <Card style={styles.card}>
    <View>
      <AppText kind="title" accessibilityRole="header">
        {title}
      </AppText>
      {hint && (
        <AppText kind="small" color="textSoft">
          {hint}
        </AppText>
      )}
    </View>
    {children}
  </Card>
);

/** Two short fields in one line, where there is room. */
export const Pair = ({ children }: { children: [React.ReactNode, React.ReactNode] }) => (
  <View style={styles.pair}>
    <View style={styles.half}>{children[0]}</View>
    <View style={styles.half}>{children[1]}</View>
  </View>
);

const styles = StyleSheet.create({
  card: { gap: space.l },
  pair: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', columnGap: space.m, rowGap: space.l },
  half: { flexGrow: 1, flexBasis: 140 },
});
