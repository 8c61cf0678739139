/*
 * Holds two screens for the talent agreement: one to accept and sign it, and one to read it later.
 * Both load the text through `useAgreementHtml` and let AgreementText choose between the text, an
 * error and a skeleton. On the signing screen the accepted version and the signature are kept in
 * `contract`, not in the components. The controls appear once the exam is passed and the text is
 * loaded. The user can then tick the box and sign in either order, and the submit button waits for
 * both.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Button } from '../../../components/controls/Button';
import { Checkbox } from '../../../components/controls/Checkbox';
import { TextLink } from '../../../components/controls/TextLink';
import { Icon } from '../../../components/icons/Icon';
import { ErrorCard } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { colors, ignoreForcedColors, radius, space } from '../../../components/tokens';
import { AgreementBox, AgreementSkeleton } from './AgreementBox';
import type { AssessmentProgress } from './assessmentProgress';
import { SignaturePad } from './SignaturePad';
import { StatusBanner } from './StatusBanner';
import { TabIntro } from './TabIntro';
import { useAgreementHtml, type ContractSigning } from './useContract';
import type { ExamResult } from './useExam';

interface Props {
  header: React.ReactNode;
  progress: AssessmentProgress;
  /**
   * May be missing even when the exam is passed. It only adds the score to the status text.
   */
  result?: ExamResult;
  contract: ContractSigning;
}

/** Share of the screen's height that the agreement fills. This leaves enough room for the signature below it. */
const SIGNING_SCREEN_SHARE = 0.3;
/**
 * Larger than the share for signing, because nothing follows the agreement on the reading screen.
 * On a screen 800 high this is 496 instead of 240.
 */
const READING_SCREEN_SHARE = 0.62;

/** The user reads the agreement, accepts it and signs. Signing is impossible until the agreement is loaded. */
export function SignTab({ header, progress, result, contract }: Props) {
  const agreement = useAgreementHtml();
  const { version, hasText, reload } = agreement;
  // Controls both the submit button and the signature section, so the two appear and vanish
  // together. They are gone again as soon as the contract is signed.
  const canSign = progress.examPassed && !progress.contractSigned && hasText;
  // Consent is tied to one version and not stored as a plain yes. If the user accepted version 3
  // and a reload brings version 4, the box is unticked and the button disabled until the new text
  // is accepted.
  const agreed = contract.agreedVersion === version;
  // `submit` gets the version that `agreed` was just compared with, together with a callback that
  // it can use to reload the agreement.
  return (
    <Screen
      background="card"
      header={header}
      footer={
        canSign && (
          <Button
            label="提交签约"
            busy={contract.busy}
            disabled={!agreed || !contract.signature}
            onPress={() => void contract.submit(version, () => void reload())}
          />
        )
      }
    >
      <TabIntro
        title="达人签约"
        text="请完整阅读协议，勾选同意后再手写签名。点击「打开签名板」在全屏区域书写，完成后返回本页在底部提交。"
      />
      <SigningStatus progress={progress} result={result} />
      <AgreementText agreement={agreement} maxScreenShare={SIGNING_SCREEN_SHARE} />
      {canSign && (
        <SignatureSection
          contract={contract}
          agreed={agreed}
          onAgree={(yes) => contract.setAgreedVersion(yes ? version : undefined)}
        />
      )}
    </Screen>
  );
}

/**
 * The order of the checks matters. A signed contract comes first, so a user who has signed isn't
 * sent to the exam, whatever `examPassed` says.
 */
function SigningStatus({ progress, result }: Pick<Props, 'progress' | 'result'>) {
  if (progress.contractSigned) return <StatusBanner kind="success" text="您已完成签约，无需重复操作。" />;
  if (!progress.examPassed) return <StatusBanner kind="warning" text="请先通过「考试」后再签约。" />;
  // `examPassed` and `result` come from different sources, so the score is shown only if the
  // result itself is a pass. With 9 of 10 the text contains （答对 9/10 题）, and otherwise nothing is
  // inserted.
  const score = result?.passed ? `（答对 ${result.correct}/${result.total} 题）` : '';
  return <StatusBanner kind="success" text={`恭喜通过考核${score}，请完成下方签约。`} />;
}

/** Shows certified talents (达人) the agreement that they have signed. */
export function SignedContract({ header }: { header: React.ReactNode }) {
  // No contract is passed to this screen, so there is nothing to tick, sign or submit here.
  const agreement = useAgreementHtml();
  return (
    <Screen background="card" header={header}>
      <TabIntro title="我的签约" text="您已是认证达人。以下为签约时所依据的协议版本，仅供查阅。" />
      <StatusBanner kind="success" text="您的认证协议生效中" />
      <AgreementText agreement={agreement} maxScreenShare={READING_SCREEN_SHARE} />
    </Screen>
  );
}

interface AgreementTextProps {
  agreement: ReturnType<typeof useAgreementHtml>;
  maxScreenShare: number;
}

function AgreementText({
  agreement: { data, failure, html, version, hasText, reload },
  maxScreenShare,
}: AgreementTextProps) {
  // The text is checked first, so an agreement that is available stays on the screen even if a
  // failure is reported at the same time.
  if (hasText) return <AgreementBox html={html} version={version} maxScreenShare={maxScreenShare} />;
  // `data` without text means that a response came but held no agreement. This counts as an error
  // too, because the skeleton would otherwise stay forever and offer no retry.
  if (failure || data) return <ErrorCard message={failure ?? '协议内容未能加载'} onRetry={() => void reload()} />;
  // Neither text, failure nor data: the agreement is still loading. The skeleton gets the same
  // share of the screen as the text that replaces it.
  return <AgreementSkeleton maxScreenShare={maxScreenShare} />;
}

interface SignatureSectionProps {
  contract: ContractSigning;
  agreed: boolean;
  /**
   * Receives the new state of the checkbox. SignTab stores the current version for true and clears
   * it for false.
   */
  onAgree: (agreed: boolean) => void;
}

/**
 * Only the open state of the pad is local. The signature goes straight to `contract`, so it
 * doesn't depend on this section staying mounted.
 */
function SignatureSection({ contract: { signature, setSignature, busy }, agreed, onAgree }: SignatureSectionProps) {
  const [isPadOpen, setPadOpen] = useState(false);
  const openPad = () => setPadOpen(true);
  // Both the first signing and 重新签名 open the same pad. The old signature is replaced only when the
  // pad delivers a new one, so cancelling keeps it. The hint beside the picture depends on
  // `agreed`, because a signature alone doesn't enable the submit button.
  return (
    <>
      <Checkbox color="success" label="我已阅读并同意上述协议" checked={agreed} disabled={busy} onChange={onAgree}>
        <AppText>我已阅读并同意上述协议</AppText>
      </Checkbox>
      <View style={styles.signature}>
        <AppText strong>手写签名</AppText>
        {signature ? (
          <>
            <Picture uri={signature} fit="contain" label="手写签名" style={styles.written} />
            <View style={styles.line}>
              <AppText kind="small" color={agreed ? 'success' : 'textSoft'} style={styles.words}>
                {agreed ? '已保存签名，请在底部点击「提交签约」' : '请勾选「我已阅读并同意上述协议」后再提交'}
              </AppText>
              <TextLink label="重新签名" color="text" disabled={busy} onPress={openPad} />
            </View>
          </>
        ) : (
          <Touchable
            accessibilityLabel="打开全屏签名板"
            pressEffect="successSoft"
            style={styles.open}
            onPress={openPad}
          >
            <Icon name="edit" size={28} color="success" />
            <View style={styles.words}>
              <AppText kind="title">打开全屏签名板</AppText>
              <AppText kind="small" color="textSoft">
                横竖屏均可，签完点「确认签名」自动返回
              </AppText>
            </View>
          </Touchable>
        )}
      </View>
      <SignaturePad visible={isPadOpen} onClose={() => setPadOpen(false)} onSigned={setSignature} />
    </>
  );
}

/**
 * `words` takes the width left over in its row, so a long text wraps instead of pushing the link
 * out.
 */
const styles = StyleSheet.create({
  signature: { gap: space.s },
  written: {
    ...ignoreForcedColors,
    height: 88,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
    backgroundColor: colors.card,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
  open: {
    minHeight: 80,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    padding: space.l,
    paddingVertical: space.m,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.success,
    borderRadius: radius.l,
  },
});
