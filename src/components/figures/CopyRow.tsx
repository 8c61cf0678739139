import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { IN_ONE_PIECE } from '../../platform/view/fonts';
import { copyText } from '../../services/copyText';
import { AppText } from '../base/AppText';
import { CopyButton } from '../controls/CopyButton';
import { space } from '../tokens';

interface Props {
  label: string;
  /** Where there is none, the row says so and offers nothing. */
  value: unknown;
  /** Of several with this label, which it is: for those who hear the screen. */
  about?: string;
  /** The label stands above a number that needs the width. */
  long?: boolean;
}

/** How long the row says that it has copied. */
const SAID_MS = 2000;

/** A number or code that people need elsewhere; one press copies it. */
export function CopyRow({ label, value, about, long }: Props) {
  const text = readText(value);
  const [copied, setCopied] = useState<string>();

  useEffect(() => {
    if (!copied) return undefined;
    const timer = setTimeout(() => setCopied(undefined), SAID_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  const copy = async () => setCopied((await copyText(text)) ? text : undefined);
  return (
    <View style={styles.row}>
      <View style={long ? styles.above : styles.beside}>
        <AppText kind={long ? 'small' : 'body'} color="textSoft" style={styles.label}>
          {label}
        </AppText>
        <AppText selectable {...(long && IN_ONE_PIECE)} style={[styles.value, !long && styles.fill]}>
          {text || '—'}
        </AppText>
      </View>
      {text !== '' && <CopyButton what={label} about={about} done={copied === text} onPress={() => void copy()} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  beside: { flex: 1, flexDirection: 'row', gap: space.m, paddingVertical: space.s },
  above: { flex: 1, paddingVertical: space.m },
  label: { minWidth: 64 },
  // A long number breaks before it would reach the button.
  value: { fontVariant: ['tabular-nums'], overflowWrap: 'anywhere' } as object,
  fill: { flex: 1 },
});
