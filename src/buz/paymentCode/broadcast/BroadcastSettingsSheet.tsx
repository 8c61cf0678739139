/*
 * Renders a sheet with one tab for the cloud speaker and one for playback on the phone. The chosen
 * tab and the speaker's form are held here, above the sections, and the cloud section gets the
 * form together with a function for closing the sheet after a save. The phone section needs
 * neither and is mounted only while its tab is chosen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Sheet } from '../../../components/layers/Sheet';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { colors, radius, space } from '../../../components/tokens';
import { CloudSpeakerSection, useSpeakerForm } from './CloudSpeakerSection';
import { PhoneAnnouncementSection } from './PhoneAnnouncementSection';

/**
 * The const assertion keeps the keys as literal types, from which the type of the tab state is
 * derived. A new entry gets a tab button by itself, but its content must be added below.
 */
const TABS = [
  { key: 'cloud', label: '云音响', hint: 'IoT 云端播报' },
  { key: 'phone', label: '播放设备', hint: '本机 / 蓝牙 / AirPlay' },
] as const;

interface Props {
  visible: boolean;
  onClose: () => void;
}

/** Settings for voice announcements of payments. */
export function BroadcastSettingsSheet({ visible, onClose }: Props) {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('cloud');
  const speakerForm = useSpeakerForm();
  // Saving waits for the server, so it can finish late. Calling onClose directly at that point
  // could close a sheet that the user has closed and reopened in the meantime.
  const beginClose = useRunUnlessClosed(visible, onClose);
  return (
    <Sheet unpadded visible={visible} title="语音播报设置" onClose={onClose}>
      <View accessibilityRole="tablist" style={styles.tabs}>
        {TABS.map(({ key, label, hint }) => {
          // Drives the text style, the underline and aria-selected together, so that screen
          // readers announce the same tab that looks chosen.
          const isChosen = key === tab;
          return (
            <Touchable
              key={key}
              accessibilityRole="tab"
              accessibilityLabel={`${label}，${hint}`}
              aria-selected={isChosen}
              style={styles.tab}
              onPress={() => setTab(key)}
            >
              <AppText kind={isChosen ? 'title' : 'lead'} color={isChosen ? 'text' : 'textSoft'}>
                {label}
              </AppText>
              <AppText kind="small" color="textSoft" center numberOfLines={1}>
                {hint}
              </AppText>
              {isChosen && <View style={styles.line} />}
            </Touchable>
          );
        })}
      </View>
      {/* Hidden but not unmounted, so that the user finds the section unchanged when they switch back to this tab. */}
      <View style={[styles.content, tab !== 'cloud' && styles.hidden]}>
        <CloudSpeakerSection form={speakerForm} beginClose={beginClose} />
      </View>
      {tab === 'phone' && (
        <View style={styles.content}>
          <PhoneAnnouncementSection />
        </View>
      )}
    </Sheet>
  );
}

/**
 * The underline is positioned absolutely, so it doesn't shift the tab's texts when it appears.
 * With display none, the cloud section takes up no space but keeps its state.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: colors.line },
  tab: { flex: 1, height: 64, alignItems: 'center', justifyContent: 'center', paddingHorizontal: space.xs },
  line: {
    position: 'absolute',
    bottom: 0,
    width: 56,
    height: 3,
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
  content: { paddingVertical: space.l, paddingHorizontal: space.xl },
  hidden: { display: 'none' },
});
