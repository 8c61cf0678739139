/*
 * Frames one section of a form: the heading and the fields passed as children sit in one card,
 * where a shared gap spaces them evenly.
 */
import { StyleSheet } from 'react-native';

import { Card } from '../../../components/base/Card';
import { FormHeading } from '../../../components/controls/FormHeading';
import { space } from '../../../components/tokens';

interface Props {
  title: string;
  hint?: string;
  children: React.ReactNode;
}

export const FormCard = ({ title, hint, children }: Props) => (
  <Card style={styles.card}>
    <FormHeading inCard title={title} hint={hint} />
    {children}
  </Card>
);

const styles = StyleSheet.create({ card: { gap: space.xl } });
