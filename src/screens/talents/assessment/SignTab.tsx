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
import { AgreementBox, PaleAgreement } from './AgreementBox';
import { Banner } from './Banner';
import { SignaturePad } from './SignaturePad';
import type { Standing } from './standing';
import { TabHead } from './TabHead';
import { useAgreement, type Contract } from './useContract';
import type { ExamResult } from './useExam';

interface Props {
  header: React.ReactNode;
  progress: Standing;
  result?: ExamResult;
  contract: Contract;
}

/** Low enough for the signature to stand on the same screen. */
const SHARE = 0.3;
const WHOLE_SHARE = 0.62;

/** Reading the agreement, agreeing to it, and signing. Nobody signs what has not come. */
export function SignTab({ header, progress, result, contract }: Props) {
  const agreement = useAgreement();
  const { version, isThere, reload } = agreement;
  const maySign = progress.examPassed && !progress.contractSigned && isThere;
  const agreed = contract.agreedVersion === version;
  return (
    <Screen
      background="card"
      header={header}
      footer={
        maySign && (
          <Button
            label="提交签约"
            busy={contract.busy}
            disabled={!agreed || !contract.signature}
            onPress={() => void contract.submit(version, () => void reload())}
          />
        )
      }
    >
      <TabHead
        title="达人签约"
        text="请完整阅读协议，勾选同意后再手写签名。点击「打开签名板」在全屏区域书写，完成后返回本页在底部提交。"
      />
      <HowFar progress={progress} result={result} />
      <AgreementText agreement={agreement} share={SHARE} />
      {maySign && (
        <Signing
          contract={contract}
          agreed={agreed}
          onAgree={(yes) => contract.setAgreedVersion(yes ? version : undefined)}
        />
      )}
    </Screen>
  );
}

function HowFar({ progress, result }: Pick<Props, 'progress' | 'result'>) {
  if (progress.contractSigned) return <Banner kind="success" text="您已完成签约，无需重复操作。" />;
  if (!progress.examPassed) return <Banner kind="warning" text="请先通过「考试」后再签约。" />;
  const score = result?.passed ? `（答对 ${result.correct}/${result.total} 题）` : '';
  return <Banner kind="success" text={`恭喜通过考核${score}，请完成下方签约。`} />;
}

/** The agreement of somebody who has signed, to be read again. */
export function SignedContract({ header }: { header: React.ReactNode }) {
  const agreement = useAgreement();
  return (
    <Screen background="card" header={header}>
      <TabHead title="我的签约" text="您已是认证达人。以下为签约时所依据的协议版本，仅供查阅。" />
      <Banner kind="success" text="您的认证协议生效中" />
      <AgreementText agreement={agreement} share={WHOLE_SHARE} />
    </Screen>
  );
}

interface TextProps {
  agreement: ReturnType<typeof useAgreement>;
  share: number;
}

function AgreementText({ agreement: { data, failure, html, version, isThere, reload }, share }: TextProps) {
  if (isThere) return <AgreementBox html={html} version={version} share={share} />;
  if (failure || data) return <ErrorCard message={failure ?? '协议内容未能加载'} onRetry={() => void reload()} />;
  return <PaleAgreement share={share} />;
}

interface SigningProps {
  contract: Contract;
  agreed: boolean;
  onAgree: (agreed: boolean) => void;
}

function Signing({ contract: { signature, setSignature, busy }, agreed, onAgree }: SigningProps) {
  const [isWriting, setWriting] = useState(false);
  const write = () => setWriting(true);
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
              <TextLink label="重新签名" color="text" disabled={busy} onPress={write} />
            </View>
          </>
        ) : (
          <Touchable accessibilityLabel="打开全屏签名板" pressEffect="successSoft" style={styles.open} onPress={write}>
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
      <SignaturePad visible={isWriting} onClose={() => setWriting(false)} onSigned={setSignature} />
    </>
  );
}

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
