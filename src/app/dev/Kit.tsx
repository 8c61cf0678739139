import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Logo } from '../../components/base/Logo';
import { Picture } from '../../components/base/Picture';
import { Badge, Tag } from '../../components/controls/Badge';
import { Button, ButtonRow } from '../../components/controls/Button';
import { Chip } from '../../components/controls/Chip';
import { CodeField } from '../../components/controls/CodeField';
import { IconButton } from '../../components/controls/IconButton';
import { PhoneField } from '../../components/controls/PhoneField';
import { SearchField } from '../../components/controls/SearchField';
import { SliderCheck } from '../../components/controls/SliderCheck';
import { SwitchRow } from '../../components/controls/SwitchRow';
import { Tabs } from '../../components/controls/Tabs';
import { PasswordField, TextField } from '../../components/controls/TextField';
import { TextLink } from '../../components/controls/TextLink';
import { Dots } from '../../components/figures/Pager';
import { glyphs, type GlyphName } from '../../components/icons/glyphs';
import { Icon } from '../../components/icons/Icon';
import { Dialog } from '../../components/layers/Dialog';
import { Sheet } from '../../components/layers/Sheet';
import { Avatar } from '../../components/lists/Avatar';
import { Row, Section } from '../../components/lists/Row';
import { Empty, Failed, Loading } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ScrollToTopFab } from '../../components/page/ScrollToTopFab';
import { ProductDetailRichText } from '../../components/richText/ProductDetailRichText';
import { colors, radius, space, typography, type Color } from '../../components/tokens';
import { useCountdown } from '../../hooks/useCountdown';
import { showAlert } from '../../platform/alert';
import { formatDisplayDate, formatDisplayDateTime } from '../../services/displayDate';
import { KitList } from './KitList';

const TABS = ['全部', '待付款', '已完成'].map((label) => ({ key: label, label }));

/** The whole kit on one page, to look at while working on it. Open /kit in a development build. */
export function Kit() {
  const [phone, setPhone] = useState('');
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('lumora');
  const [chip, setChip] = useState('附近');
  const [tab, setTab] = useState(TABS[0]!.key);
  const [search, setSearch] = useState('');
  const [notices, setNotices] = useState(true);
  const [open, setOpen] = useState<'sheet' | 'dialog'>();
  const countdown = useCountdown();
  const close = () => setOpen(undefined);

  return (
    <Screen
      header={<ScreenHeader title="组件一览" right={<IconButton name="xa-fenxiangweifenxiang" label="分享" />} />}
      footer={<Button label="去支付 ¥268.00" />}
    >
      <Card style={styles.block}>
        {(Object.keys(typography) as (keyof typeof typography)[]).map((kind) => (
          <AppText key={kind} kind={kind}>
            {kind} 附近的好店 128.50
          </AppText>
        ))}
      </Card>
      <View style={styles.wrap}>
        {(Object.keys(colors) as Color[]).map((name) => (
          <View key={name} style={[styles.swatch, { backgroundColor: colors[name] }]} />
        ))}
      </View>
      <Card style={styles.block}>
        <Button label="登录" />
        <Button label="登录中..." busy />
        <Button label="不能按" disabled />
        <ButtonRow>
          <Button label="取消" kind="outline" size="medium" style={styles.fill} />
          <Button label="确认" size="medium" style={styles.fill} />
        </ButtonRow>
        <View style={styles.wrap}>
          <Button label="导航" kind="soft" size="small" icon="navigate" />
          <Button label="删除" kind="danger" size="small" />
          <Button label="忘记密码？" kind="quiet" size="small" />
        </View>
      </Card>
      <Card style={styles.block}>
        <PhoneField value={phone} onChangeText={setPhone} />
        <CodeField
          placeholder="请输入验证码"
          value={code}
          onChangeText={setCode}
          secondsLeft={countdown.seconds}
          onSend={() => countdown.start()}
        />
        <PasswordField placeholder="请输入密码" value={password} onChangeText={setPassword} />
        <TextField
          label="详细地址"
          value=""
          onChangeText={setPhone}
          placeholder="街道、门牌号"
          error="请填写详细地址"
        />
      </Card>
      <Tabs tabs={TABS} chosen={tab} onChoose={setTab} />
      <View style={styles.wrap}>
        <SearchField placeholder="搜索店铺" value={search} onChangeText={setSearch} />
      </View>
      <Dots
        count={3}
        page={TABS.findIndex(({ key }) => key === tab)}
        onPageChange={(page) => setTab(TABS[page]!.key)}
      />
      <Card style={styles.block}>
        <Logo />
        <SliderCheck onVerifySuccess={() => showAlert('提示', '验证成功')} />
        <TextLink label="忘记密码？" />
      </Card>
      <View style={styles.wrap}>
        {['附近', '评分最高', '人均 50 元以下', '营业中'].map((label) => (
          <Chip key={label} label={label} selected={chip === label} onPress={() => setChip(label)} />
        ))}
      </View>
      <Section title="账号">
        <Row icon="phone" label="手机号" value="138****0001" onPress={() => showAlert('提示', '已复制到剪贴板')} />
        <Row
          icon="xzhifumima"
          label="支付密码"
          note="付款时使用，请勿告诉他人"
          value="未设置"
          valueColor="accentText"
          onPress={() => setOpen('dialog')}
        />
        <Row
          icon="xdianpu"
          label="一个名字特别特别长的店铺，长到一行放不下的那种"
          value="很长很长的说明文字也要好看"
          onPress={() => setOpen('sheet')}
        />
        <Row label="消息" value={<Badge count={128} />} />
        <SwitchRow icon="bell" label="推送通知" on={notices} onChange={async (on) => setNotices(on)} />
        <Row label={formatDisplayDate('2024-05-01 09:05:00')} value={formatDisplayDateTime('2024-05-01 09:05:00')} />
      </Section>
      <Card style={styles.wrap}>
        <Avatar name="林晓雨" />
        <Avatar square name="花溪牛肉粉" />
        <Tag label="营业中" tone="success" />
        <Tag label="审核中" tone="warning" />
        <Tag label="已关闭" />
        <Tag label="返 15%" tone="accent" />
        <Picture style={styles.picture} />
      </Card>
      <Card style={styles.wrap}>
        {(Object.keys(glyphs) as GlyphName[]).map((name) => (
          <Icon key={name} name={name} />
        ))}
      </Card>
      <Card flush>
        <ProductDetailRichText html={DESCRIPTION} contentWidth={320} />
        <ScrollToTopFab visible bottom={space.l} onPress={close} />
        <ScrollToTopFab visible bottom={space.l} right={90} tint="coral" onPress={close} />
        <ScrollToTopFab visible bottom={space.l} right={164} tint="rose" onPress={close} />
      </Card>
      <KitList />
      <Card>
        <Loading />
      </Card>
      <Card>
        <Empty
          icon="xdianpu"
          title="附近还没有店铺"
          hint="换个地方看看吧"
          action={{ label: '选择城市', onPress: close }}
        />
      </Card>
      <Card>
        <Failed message="网络连接失败，请检查网络设置" onRetry={close} />
      </Card>
      <Sheet visible={open === 'sheet'} title="排序" onClose={close} footer={<Button label="确定" onPress={close} />}>
        <Row label="距离优先" />
        <Row label="评分优先" />
      </Sheet>
      <Dialog visible={open === 'dialog'} title="输入支付密码" onClose={close}>
        <PasswordField placeholder="6 位数字" value={password} onChangeText={setPassword} />
        <Button label="确认支付" onPress={close} />
      </Dialog>
    </Screen>
  );
}

const DESCRIPTION = `<h1>花溪牛肉粉</h1><p>汤底用<strong>牛骨</strong>熬足 <em>八小时</em>，每天限量 200 碗，<a href="https://lumora.example">查看门店</a>。</p>
  <p><img src="/icon.svg" alt="不带地址的图片不显示"><img src="data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='600' height='200'%3E%3Crect width='600' height='200' fill='%23ffd2bd'/%3E%3C/svg%3E" alt="一碗牛肉粉"></p>
  <h2>套餐包含</h2><ul><li>牛肉粉一碗</li><li>卤蛋一个，<b>可换</b>豆腐</li></ul><ol><li>到店出示付款码</li><li>扫码核销</li></ol>
  <h3>须知</h3><blockquote>节假日通用，<br>需提前一天预约。</blockquote><script>alert(1)</script><div onclick="alert(1)">不与其他优惠同享</div><p><br></p>`;

const styles = StyleSheet.create({
  block: { gap: space.m },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  swatch: { width: 32, height: 32, borderRadius: radius.s },
  picture: { width: 96, height: 64, borderRadius: radius.m },
});
