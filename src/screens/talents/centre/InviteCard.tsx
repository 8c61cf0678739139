/*
 * Draws the talent's invitation: level badge, code, QR code, buttons to save and share, and links
 * to the assessment screen. The data comes in through the props, and the card's own state covers
 * just the running save or share. `link` controls the actions: while it is empty, saving and
 * sharing are disabled. `talent` and `centre.isLoading` together tell apart loading, failed and
 * loaded, and decide between placeholders, an error text and the real content. The poster to save
 * is drawn by the owner and reached through `posterRef`.
 */
import { StyleSheet, View, type ViewInstance } from 'react-native';

import type { PromoterCenterData } from '../../../api/account/talent';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Gradient } from '../../../components/base/Gradient';
import { Touchable } from '../../../components/base/Touchable';
import { QrCode } from '../../../components/figures/QrCode';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { LoadableText } from '../../../components/page/LoadableText';
import { ErrorCard } from '../../../components/page/PageState';
import { colors, FILL_ROW, radius, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { ScreenData } from '../../../hooks/useScreenData';
import { copyText } from '../../../services/copyText';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { savePosterToAlbum } from '../../../services/sharing/savePosterToAlbum';
import type { PromoterCenter } from '../../../services/talents/promoterCenter';
import { TalentButton } from '../TalentButton';
import type { TalentTheme } from '../talentTheme';
import { useShareInvite } from './useShareInvite';

/**
 * TalentCentre prints the same text on the poster, so the card and the saved picture give the same
 * instruction.
 */
export const SCAN_CODE_HINT = '微信、支付宝等扫码打开页面，使用我的邀请码注册';
/**
 * Shown in the QR code's place while loading, and also when the talent is loaded but there is no
 * link. The poster uses it for a missing link too.
 */
export const CODE_LOADING_TEXT = '邀请码加载中，二维码稍后展示';

interface Props {
  /**
   * Undefined until the centre's data has arrived. If it is still undefined when loading has
   * ended, the card says that the code could not be loaded.
   */
  talent?: PromoterCenter;
  /**
   * TalentCentre replaces `reload` before passing this in, so the retry button of the error card
   * refreshes the whole screen and not just this card's data.
   */
  centre: ScreenData<PromoterCenterData>;
  /** Link of the invitation, or an empty text until it is known. */
  link: string;
  theme: TalentTheme;
  /**
   * Filled by TalentCentre, which mounts the hidden poster once `talent` exists. Until then
   * `current` is null.
   */
  posterRef: React.RefObject<ViewInstance | null>;
}

/** The talent's invite code, with buttons to copy, save and share it. */
export function InviteCard({ talent, centre, link, theme, posterRef }: Props) {
  // The default also covers a missing `talent`, so the hooks and handlers below can rely on a
  // string.
  const { inviteCode = '' } = talent ?? {};
  const saving = useOneAtATime();
  // `sharing` holds the channel in progress. With 'timeline', that button shows as busy while both
  // share buttons are disabled, so a second share can't be started from this card.
  const { sharing, share } = useShareInvite(inviteCode, link);
  // Reads the ref when the button is pressed, not during rendering, because the poster can be
  // mounted after this card was first drawn.
  const save = () =>
    saving.run(() => savePosterToAlbum(posterRef.current, { savedText: '推广图（邀请码与二维码）已保存到相册' }));
  const { isLoading } = centre;

  // The content follows three states. While loading, the code is `undefined`, which LoadableText
  // takes as not yet known, and an empty view holds the place of the links. After loading, a falsy
  // code is shown as '--', so it can't be mistaken for one that is still on its way. If loading
  // failed without a `talent`, both the badge and the links are left out and the error card is
  // shown above the code.
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <AppText kind="title" accessibilityRole="header" style={styles.fill}>
          我的邀请码
        </AppText>
        {(talent ?? isLoading) && <LevelBadge talent={talent} theme={theme} />}
      </View>
      {centre.failure && <ErrorCard message={centre.failure} onRetry={() => void centre.reload()} />}
      <View style={styles.codeRow}>
        <View style={styles.codePart}>
          <AppText kind="caption" color="textSoft">
            邀请码
          </AppText>
          <LoadableText kind="display" color={theme.text} selectable style={styles.code}>
            {isLoading ? undefined : inviteCode || '--'}
          </LoadableText>
        </View>
        <TalentButton
          theme={theme}
          icon="copy"
          label="复制"
          onPress={() => void copyText(inviteCode, `邀请码 ${inviteCode} 已复制到剪贴板`)}
        />
      </View>
      <TalentButton
        theme={theme}
        icon="picture"
        label={saving.busy ? '保存中…' : '保存推广图到相册'}
        busy={saving.busy}
        disabled={!link}
        onPress={() => void save()}
      />
      <View style={styles.scan}>
        {link || isLoading ? (
          <>
            <View style={styles.paper}>
              <QrCode text={link} label="邀请二维码" loadingText={CODE_LOADING_TEXT} size={QR_CODE_SIZE} />
            </View>
            <AppText kind="small" color="textSoft" center style={styles.hint}>
              {SCAN_CODE_HINT}
            </AppText>
          </>
        ) : (
          <AppText kind="small" color="textSoft" center>
            {talent ? CODE_LOADING_TEXT : '邀请码未能加载'}
          </AppText>
        )}
      </View>
      <View style={styles.share}>
        <TalentButton
          filled
          theme={theme}
          icon="xxiaoxi-zhihui"
          label="微信好友"
          busy={sharing === 'session'}
          disabled={!link || Boolean(sharing)}
          onPress={() => share('session')}
        />
        <TalentButton
          isLarge
          theme={theme}
          icon="aperture"
          label="微信朋友圈"
          busy={sharing === 'timeline'}
          disabled={!link || Boolean(sharing)}
          onPress={() => share('timeline')}
        />
      </View>
      {talent ? <AssessmentLinks talent={talent} /> : isLoading && <View style={styles.steps} />}
    </Card>
  );
}

/**
 * Rendered during loading as well, with `talent` still undefined, so the head of the card has its
 * badge from the start. `letters` is 4 because both labels are four characters long.
 */
function LevelBadge({ talent, theme }: Pick<Props, 'talent' | 'theme'>) {
  if (talent?.certified) {
    return (
      <Gradient colors={theme.gradient} style={styles.level}>
        <AppText kind="small" strong color="onGold">
          认证达人
        </AppText>
      </Gradient>
    );
  }
  // Reached by talents without certification and during loading. `talent && …` passes `undefined`
  // in the second case, so nobody is labelled as an ordinary talent before the data has arrived.
  return (
    <View style={[styles.level, { backgroundColor: colors[theme.softBackground] }]}>
      <LoadableText kind="small" strong letters={4} color={theme.text}>
        {talent && '普通达人'}
      </LoadableText>
    </View>
  );
}

/** Links to the steps of the certification. Certified talents get a link to their contract instead. */
function AssessmentLinks({ talent }: { talent: PromoterCenter }) {
  // The hook must stay above the early return below, as React needs the same hooks in the same
  // order on each render, also when `certified` changes after a refresh.
  const navigation = useAppNavigation();
  if (talent.certified) {
    return (
      <AssessmentLink
        icon="xqianyue"
        label="签约记录"
        note="查看已签署的达人协议与签约状态"
        onPress={() => navigation.navigate('DarenAssessment', { initialTab: 'sign' })}
      />
    );
  }
  // `examPassed` is separate from `certified`: a talent can have passed the exam and still get
  // these two links. It changes the icon, label and note of the second link, but not its target.
  // That link passes no `initialTab`, so the assessment screen decides where to open.
  return (
    <>
      <AssessmentLink
        icon="xjiaoyupeixun"
        label="题目资料"
        note="查看题库全部题目与参考答案，便于考前学习"
        onPress={() => navigation.navigate('DarenAssessment', { initialTab: 'study' })}
      />
      <AssessmentLink
        icon={talent.examPassed ? 'xchenggong' : 'xceshi'}
        label={talent.examPassed ? '考核记录' : '考核认证'}
        note={talent.examPassed ? '已通过考核认证' : '完成考核后可获得认证达人资格'}
        onPress={() => navigation.navigate('DarenAssessment')}
      />
    </>
  );
}

interface AssessmentLinkProps {
  icon: IconName;
  label: string;
  note: string;
  onPress: () => void;
}

const AssessmentLink = ({ icon, label, note, onPress }: AssessmentLinkProps) => (
  <Touchable accessibilityLabel={label} style={styles.step} onPress={onPress}>
    <Icon name={icon} size={24} />
    <View style={styles.fill}>
      <AppText strong>{label}</AppText>
      <AppText kind="caption" color="textSoft">
        {note}
      </AppText>
    </View>
    <Icon name="xyoujiantou" size={18} color="textFaint" />
  </Touchable>
);

/**
 * Defined below the component that uses it. This works because the value is read when the card
 * renders, after the whole module has run. The same goes for `styles`.
 */
const QR_CODE_SIZE = 150;

/**
 * `steps` is the placeholder for the two links of an uncertified talent: 2 rows of `step` at 64
 * make 128. Change both together, or the card changes its height when the data arrives. The card
 * has no bottom padding because the last link brings its own height.
 */
const styles = StyleSheet.create({
  card: { paddingHorizontal: space.xl, paddingBottom: 0 },
  fill: { flex: 1 },
  head: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.m },
  level: { paddingVertical: space.xs, paddingHorizontal: space.m, borderRadius: radius.full },
  // On narrow screens, the button wraps to the next line, so that the code is never cut.
  codeRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    gap: space.m,
    marginTop: space.m,
    marginBottom: space.l,
  },
  codePart: FILL_ROW,
  code: { flexShrink: 1, paddingVertical: space.xs, letterSpacing: 2 },
  scan: {
    alignItems: 'center',
    gap: space.m,
    marginTop: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.background,
  },
  // Scanners need a white margin around the QR code.
  paper: { padding: space.m, borderRadius: radius.m, backgroundColor: colors.card },
  // Always two lines high, so that the content below doesn't move when the code arrives.
  hint: { maxWidth: 190, minHeight: 40 },
  steps: { height: 128 },
  share: { flexDirection: 'row', gap: space.s, marginTop: space.l, marginBottom: space.m },
  step: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
