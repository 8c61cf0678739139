/*
 * Renders the choices for what is announced and how many times. It holds no state: the current
 * settings come in as a prop, each choice goes out through onChange, and the new selection appears
 * once the parent passes the merged settings back.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { RadioGroup } from '../../../components/controls/RadioGroup';
import { space } from '../../../components/tokens';
import type { OutputBroadcastSettings } from '../../../services/payment/outputBroadcast';

/**
 * The mode is the value stored in broadcast_mode. Label and note are shown separately but joined
 * into one accessibility label for the card.
 */
const BROADCAST_MODES = [
  { mode: 'full', label: '完整播报', note: '播报金额与支付方式（如：微信收款 10 元）' },
  { mode: 'success_only', label: '仅播报成功', note: '只播报“收款成功”，不播报金额' },
  { mode: 'mute', label: '静音', note: '不播报语音' },
];

/**
 * The radio group works with text keys while repeat_count is a number, so it is converted both
 * ways: 2 selects the key '2', and choosing '2' reports Number('2') = 2.
 */
const REPEAT_OPTIONS = ['1', '2', '3'].map((key) => ({ key, label: `${key} 次` }));

interface Props {
  settings: OutputBroadcastSettings;
  /**
   * Receives just the field that was changed, so the parent must merge it into its settings and
   * not replace them.
   */
  onChange: (changes: Partial<OutputBroadcastSettings>) => void;
}

/** Options for voice announcements of payments: what is said, and how often. */
export const AnnouncementOptions = ({ settings: { broadcast_mode, repeat_count }, onChange }: Props) => (
  <>
    <View style={styles.field}>
      <AppText strong>播报方式</AppText>
      <View accessibilityRole="radiogroup" aria-label="播报方式" style={styles.field}>
        {BROADCAST_MODES.map(({ mode, label, note }) => (
          <ChoiceCard
            key={mode}
            label={`${label}，${note}`}
            selected={mode === broadcast_mode}
            onPress={() => onChange({ broadcast_mode: mode })}
          >
            <View style={styles.words}>
              <AppText strong>{label}</AppText>
              <AppText kind="small" color="textSoft">
                {note}
              </AppText>
            </View>
          </ChoiceCard>
        ))}
      </View>
    </View>
    <View style={styles.field}>
      <RadioGroup
        label="重复播报"
        options={REPEAT_OPTIONS}
        selectedKey={String(repeat_count)}
        onSelect={(count) => onChange({ repeat_count: Number(count) })}
      />
      <AppText kind="small" color="textSoft">
        每笔收款播报重复次数，避免漏听
      </AppText>
    </View>
  </>
);

const styles = StyleSheet.create({
  field: { gap: space.s },
  words: { flex: 1 },
});
