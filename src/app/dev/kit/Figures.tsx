import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Gradient } from '../../../components/base/Gradient';
import { Balance } from '../../../components/figures/Balance';
import { CopyRow } from '../../../components/figures/CopyRow';
import { Money } from '../../../components/figures/Money';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { QrCode } from '../../../components/figures/QrCode';
import { Icon } from '../../../components/icons/Icon';
import { radius, space } from '../../../components/tokens';

const PAY_LINK = 'https://lumora.example/pay.html?share=SHOP275001';

/** Money, time, progress, charts, pictures, codes and words. */
export function Figures() {
  return (
    <View style={styles.page}>
      <AppText kind="heading">Money</AppText>
      <Piece name="Money" use="every sum; size l once on a screen" not="order numbers, phone numbers and dates: words">
        <Card style={styles.gap}>
          <Line label="l 48">
            <Money size="l" value={3478.5} />
          </Line>
          <Line label="m 28">
            <Money size="m" color="accentText" value="268.5" />
            <Money size="m" value={268.5} />
          </Line>
          <Line label="s 20">
            <Money signed unit="" color="accentText" value={4.3} />
            <Money signed unit="" value={-200} />
            <Money signed unit="" color="danger" value={-3.6} />
          </Line>
          <Line label="xs 16">
            <Money size="xs" color="textSoft" value={4286.5} />
            <Money size="xs" signed unit="" color="accentText" value={678.95} />
            <Money size="xs" signed unit="" value={-36.8} />
          </Line>
        </Card>
      </Piece>
      <Piece name="Money, other readings" use="also shares and counts" not="a sum that did not come is never ¥0.00">
        <Card style={[styles.row, styles.readings]}>
          <Reading label="unknown">
            <Money value={null} />
          </Reading>
          <Reading label="before">
            <Money former color="textFaint" decimals="shortest" value={128} />
          </Reading>
          <Reading label="share">
            <Money unit="%" value={12} />
          </Reading>
          <Reading label="count">
            <Money unit="笔" value={63} />
          </Reading>
        </Card>
      </Piece>
      <Piece name="Balance" use="what somebody owns" not="what they are to pay">
        <View style={[styles.row, styles.tight]}>
          <Balance label="可用消费券" value={268.5} style={styles.fill} />
          <Balance label="可用消费券" value={268.5} style={styles.fill} />
        </View>
      </Piece>

      <AppText kind="heading">Time and progress</AppText>
      <Piece name="ProgressBar" use="how far one thing has come" not="waiting for an answer: Loading">
        <Card style={styles.wide}>
          <View style={styles.tight}>
            <View style={styles.between}>
              <AppText kind="title">砍价进度</AppText>
              <AppText>
                还需 <Money flat color="accentText" value={36.4} />
              </AppText>
            </View>
            <ProgressBar label="砍价进度" percent={63} />
          </View>
          <View style={styles.tight}>
            <View style={styles.between}>
              <AppText strong>已完成</AppText>
              <Icon name="xchenggong" color="success" />
            </View>
            <ProgressBar thin label="砍价进度" percent={100} color="success" />
          </View>
        </Card>
        <Gradient colors={['#FFA726', '#F97316']} style={styles.gold}>
          <AppText color="onGold">
            成长值 <Money size="m" unit="" decimals={0} color="onGold" value={3460} />
          </AppText>
          <ProgressBar label="成长值" percent={69} color="onGold" />
        </Gradient>
      </Piece>

      <AppText kind="heading">Codes</AppText>
      <Piece name="QrCode" use="what another phone scans" not="on a coloured ground: it needs white around it">
        <Card style={styles.code}>
          <QrCode label="慢时光咖啡的收款码" text={PAY_LINK} />
          <View>
            <AppText kind="title" center>
              慢时光咖啡
            </AppText>
            <AppText kind="small" color="textSoft" center>
              请使用微信、支付宝扫码付款
            </AppText>
          </View>
        </Card>
      </Piece>
      <Piece name="CopyRow" use="numbers and codes that are needed elsewhere" not="words that one only reads">
        <Card style={styles.rows}>
          <CopyRow label="订单号" value="LM20261221123604" />
          <CopyRow label="邀请码" value="TALENT88" />
          <CopyRow label="物流单号" value={null} />
        </Card>
      </Piece>
      <Piece name="QrCode, loading and failed" use="until its text is there" not="an empty code">
        <View style={[styles.row, styles.tight]}>
          <View style={styles.fill}>
            <QrCode label="" text={undefined} waiting="邀请码加载中，二维码稍后展示" />
          </View>
          <View style={styles.fill}>
            <QrCode label="" text={undefined} onRetry={() => {}} />
          </View>
        </View>
      </Piece>
    </View>
  );
}

interface PieceProps {
  name: string;
  use: string;
  not: string;
  children: React.ReactNode;
}

const Piece = ({ name, use, not, children }: PieceProps) => (
  <View style={styles.tight}>
    <AppText kind="caption" color="textFaint">
      {name}: {use}. Not for: {not}
    </AppText>
    {children}
  </View>
);

const Line = ({ label, children }: { label: string; children: React.ReactNode }) => (
  <View style={styles.line}>
    <AppText kind="caption" color="textFaint" style={styles.size}>
      {label}
    </AppText>
    {children}
  </View>
);

const Reading = ({ label, children }: { label: string; children: React.ReactNode }) => (
  <View style={styles.reading}>
    <View style={styles.figure}>{children}</View>
    <AppText kind="caption" color="textFaint">
      {label}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  page: { gap: 24 },
  gap: { gap: space.m },
  tight: { gap: space.s },
  wide: { gap: space.l },
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  line: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: space.m },
  size: { width: 44 },
  between: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  readings: { paddingVertical: space.m, paddingHorizontal: space.s },
  reading: { flex: 1, alignItems: 'center', gap: space.xs },
  figure: { height: 32, justifyContent: 'center' },
  gold: { borderRadius: radius.l, padding: space.l, gap: space.s },
  code: { alignItems: 'center', gap: space.m, paddingTop: 24, paddingBottom: space.xl },
  rows: { paddingVertical: 0 },
});
