/*
 * Makes a QR code from the user's uuid and replaces it when its time is over or the user presses
 * the button. `useLatestResult` keeps the text of the code together with the time at which it
 * ends. `RefreshCountdown` counts down to that time and then calls `renew`, the same function that
 * the button uses. A code that can't be made leads to a message in its place, and the button
 * remains for another try.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { NumberText } from '../../components/base/NumberText';
import { Button } from '../../components/controls/Button';
import { QrCode } from '../../components/figures/QrCode';
import { Avatar, initialLetter } from '../../components/lists/Avatar';
import { LoadableText } from '../../components/page/LoadableText';
import { SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useNow } from '../../hooks/useNow';
import { useOwnProfile } from '../../hooks/useOwnProfile';
import { useScreenSize } from '../../hooks/useScreenSize';
import { log } from '../../platform/log';
import { countdownParts } from '../../services/formats/countdownText';
import { buildFriendCode, FRIEND_CODE_TTL_MS } from '../../services/people/friendCode';
import { useAuth } from '../../services/session/AuthContext';
import { currentUserUuid } from '../../services/session/userUuid';

/** Shows a QR code that others scan to add the user as a friend. */
export function MyQRCode() {
  const { isLoggedIn, isLoading, userKey } = useAuth();
  const { profile, isLoading: isProfileLoading, reload } = useOwnProfile();
  const { phoneWidth } = useScreenSize();
  // On a phone 400 wide, the code is 260 wide. The message for a missing code gets the same size,
  // so the card doesn't change its height.
  const side = Math.round(phoneWidth * 0.65);

  // The input contains the account and the uuid of the profile, so it changes when another user
  // signs in or when the profile arrives. It is undefined for signed-out users.
  const {
    data: code,
    run: renew,
    isLoading: loading,
  } = useLatestResult(isLoggedIn ? `${userKey} ${profile?.uuid}` : undefined, async () => {
    try {
      // The uuid may not be known yet. Loading the profile is a second chance to get it, so it has
      // to finish before the uuid is read again.
      if (!(await currentUserUuid())) await reload();
      const uuid = await currentUserUuid();
      // The end is set together with the text, so the countdown belongs to the code on the screen.
      // Without a uuid there is no code.
      return uuid ? { text: buildFriendCode(uuid), end: Date.now() + FRIEND_CODE_TTL_MS } : undefined;
    } catch (error) {
      log.warn('[MyQRCode] 生成二维码失败:', error);
      return undefined;
    }
  });

  if (!isLoggedIn && !isLoading) {
    return (
      <Screen header={<ScreenHeader title="我的二维码" />}>
        <SignedOutState />
      </Screen>
    );
  }
  // The name stays undefined while the profile loads, and the text and the avatar receive that
  // instead of a fallback name. After that, an empty nickname becomes "用户". A nickname of spaces
  // only is kept, but the avatar then uses "用".
  const name = isProfileLoading ? undefined : profile?.nickname || '用户';
  return (
    <Screen
      header={
        <>
          <Gradient name="profile" style={styles.ground}>
            <CornerDecoration />
          </Gradient>
          <ScreenHeader transparent title="我的二维码" />
        </>
      }
    >
      <View style={styles.card}>
        <View style={styles.face}>
          <Avatar
            uri={profile?.avatar}
            letter={name === undefined ? undefined : initialLetter(name.trim() || '用')}
            size={AVATAR_SIZE - 2 * RING}
          />
        </View>
        <LoadableText kind="display" center numberOfLines={1} style={styles.name}>
          {name}
        </LoadableText>
        <View style={styles.code}>
          {code || loading ? (
            <QrCode text={code?.text} label="我的二维码" size={side} />
          ) : (
            <View style={[styles.missing, { width: side, height: side }]}>
              <AppText color="textSoft">二维码没有生成，请刷新</AppText>
            </View>
          )}
        </View>
        <AppText color="textSoft" center>
          扫一扫上面的二维码，添加我为好友
        </AppText>
      </View>
      <View style={styles.foot}>
        {code ? (
          <RefreshCountdown end={code.end} onEnd={() => void renew()} />
        ) : (
          loading && <LoadableText center>{undefined}</LoadableText>
        )}
        <Button label="立即刷新" kind="outline" size="medium" icon="refresh" onPress={() => void renew()} />
      </View>
    </Screen>
  );
}

function RefreshCountdown({ end, onEnd }: { end: number; onEnd: () => void }) {
  // Rounded to whole seconds: 4,400 ms give 4. Less than 500 ms give 0, so the renewal starts up
  // to half a second before the end. A time in the past also counts as 0.
  const left = Math.max(0, Math.round((end - useNow()) / 1000));
  const isOver = left === 0;
  // The parent passes a new function on each render. The effect event calls the latest one without
  // making it a dependency, which would run the effect again while the countdown is at 0.
  const renew = useEffectEvent(onEnd);
  // Runs when the countdown reaches 0, not on each tick. A new code with a later end makes
  // `isOver` false again, which prepares the next renewal.
  useEffect(() => {
    if (isOver) renew();
  }, [isOver]);
  return (
    <AppText color="textSoft">
      二维码将在{' '}
      <NumberText>
        {countdownParts(left * 1000)
          .slice(1)
          .join(':')}
      </NumberText>{' '}
      后刷新
    </AppText>
  );
}

/**
 * Outer size of the avatar including its ring: the picture itself is 96 - 2 * 5 = 86 wide. Half of
 * the 96 sticks out above the card. The other 48 lie inside, so the card's `paddingTop` has to be
 * larger than that to keep the name clear.
 */
const AVATAR_SIZE = 96;
const RING = 5;

const styles = StyleSheet.create({
  ground: { position: 'absolute', top: 0, left: 0, right: 0, height: 420, overflow: 'hidden' },
  card: {
    alignItems: 'center',
    marginTop: 76,
    paddingTop: 52,
    paddingHorizontal: space.l,
    paddingBottom: space.xl + space.xs,
    borderRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  face: {
    position: 'absolute',
    top: -(AVATAR_SIZE / 2),
    borderWidth: RING,
    borderColor: colors.card,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  name: { maxWidth: '100%' },
  code: { marginTop: space.xl, marginBottom: space.l },
  missing: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.sunken },
  foot: { alignItems: 'center', gap: space.l, marginTop: space.l },
});
