/*
 * Loads a person's profile by the id in the route and lays it out over a coloured background. The
 * name and picture from the route go into the load as already known values. The loaded data then
 * feeds the identity block, the detail rows and the actions, and the remark row and the actions
 * both get the same reload, so a change made in either can refresh the whole screen. Without an
 * id, a notice takes the place of the profile.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { CornerDecoration } from '../../../components/base/CornerDecoration';
import { Gradient } from '../../../components/base/Gradient';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { Skeleton, SkeletonBlock } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { useParams } from '../../../services/navigation/useParams';
import { loadContactProfile, type ContactProfile } from '../../../services/people/contactProfile';
import { maskFriendPhone } from '../../../services/people/maskFriendPhone';
import { ContactActions, OpenChatButton } from './ContactActions';
import { RemarkRow } from './RemarkRow';

/** Shows the profile of another user, with buttons to chat with them, add them or block them. */
export function FriendDetail() {
  // The name and the picture can each arrive under two parameter names. The default '好友' applies
  // only when initialNickname is undefined.
  const { userId = '', nickname, initialNickname = '好友', faceUrl, initialAvatar } = useParams('FriendDetail');
  // The first name of each pair wins unless it is null or undefined: with nickname '小林' and
  // initialNickname '林', the known name is '小林'. An empty string also counts as given.
  const known = { name: nickname ?? initialNickname, picture: faceUrl ?? initialAvatar };
  // Stands before the check for an empty userId because hooks must run in every render. The id is
  // part of the input together with the known values, and the loader reads both from the argument
  // it is given.
  const person = useScreenData({ userId, known }, (wanted) => loadContactProfile(wanted.userId, wanted.known), {
    whenEmpty: 'failed',
  });
  // ContactActions reads the same flag and leaves out its own chat button on narrow screens. The
  // two conditions have to stay opposite, or a friend would see two chat buttons or none.
  const { isNarrow } = useScreenSize();
  return (
    <Screen
      // On a small phone, there is no room for this button below the profile, so show it in the footer.
      footer={isNarrow && person.data?.isFriend && !person.data.isBlocked && <OpenChatButton contact={person.data} />}
      header={
        <>
          <Gradient name="profile" style={styles.ground}>
            <View style={styles.ornament}>
              <CornerDecoration overflow={{ right: 0, top: 0 }} />
            </View>
          </Gradient>
          <ScreenHeader transparent title="好友详情" />
        </>
      }
    >
      {userId ? (
        <LoadableContent screenData={person} skeleton={<FriendSkeleton />}>
          {(data) => (
            <>
              <Identity person={data} />
              <Section>
                <RemarkRow person={data} onSaved={person.reload} />
                <DetailRow label="手机号" value={maskFriendPhone(data.phone)} />
                {data.gender !== '' && <DetailRow label="性别" value={GENDERS[data.gender] ?? '未知'} />}
                {data.birthday !== '' && <DetailRow label="生日" value={formatBirthday(data.birthday)} />}
                {data.bio !== '' && <DetailRow label="个性签名" value={data.bio} />}
              </Section>
              <ContactActions person={data} reload={person.reload} />
            </>
          )}
        </LoadableContent>
      ) : (
        <EmptyState drawing="nobody" title="用户信息不存在" />
      )}
    </Screen>
  );
}

/**
 * Shows the nickname separately only if it differs from the name in large type, so the same text
 * does not appear twice. The first letter for the avatar comes from the displayed name.
 */
const Identity = ({ person: { name, nickname, picture } }: { person: ContactProfile }) => (
  <View style={styles.identity}>
    <View style={styles.face}>
      <Avatar uri={picture} size={112} letter={initialLetter(name)} />
    </View>
    <AppText kind="display" center numberOfLines={2} style={styles.name}>
      {name}
    </AppText>
    {nickname !== name && <AppText color="textSoft">昵称：{nickname}</AppText>}
  </View>
);

/**
 * Reuses the identity and name styles of the loaded profile, so the placeholders sit where the
 * real parts will appear. A radius of 60 is half of 120 and makes the first block a circle.
 */
const FriendSkeleton = () => (
  <Skeleton>
    <View style={styles.pale}>
      <View style={styles.identity}>
        <SkeletonBlock onPage width={120} height={120} borderRadius={60} />
        <View style={styles.name}>
          <SkeletonBlock onPage width={112} height={36} borderRadius={radius.s} />
        </View>
      </View>
      <SkeletonBlock onPage width="100%" height={97} borderRadius={radius.l} />
    </View>
  </Skeleton>
);

/** The server sends genders as words, but the chat service sends numbers. */
const GENDERS: Record<string, string | undefined> = { male: '男', 1: '男', female: '女', 2: '女' };

/**
 * Adds dashes only to exactly eight digits: '19900305' becomes '1990-03-05'. Any other text, such
 * as '1990-03-05', does not match and is returned unchanged.
 */
const formatBirthday = (birthday: string) => birthday.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3');

/**
 * The background is positioned absolutely and takes no room in the layout. The ornament reaches
 * from -96 to 204 across and from -40 to 260 down, and overflow 'hidden' on ground is there to cut
 * off what sticks out at the left and top.
 */
const styles = StyleSheet.create({
  ground: { position: 'absolute', top: 0, left: 0, right: 0, height: 300, overflow: 'hidden' },
  ornament: { position: 'absolute', left: -96, top: -40, width: 300, height: 300 },
  pale: { gap: space.l },
  identity: { alignItems: 'center', paddingBottom: space.xs },
  face: { padding: space.xs, borderRadius: radius.full, backgroundColor: colors.card },
  name: { maxWidth: '100%', marginTop: space.l },
});
