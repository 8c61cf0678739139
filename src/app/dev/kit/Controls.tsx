/*
 * Shows samples of buttons, choices, fields and uploads, each in an entry that says when to use
 * the component and often also when not to. Selection and Fields keep the values of their samples
 * in React state, so these react to input as they would on a real page. Samples with a fixed value
 * and an empty handler show one state and stay in it. This module sends and saves nothing itself,
 * so the values are gone once it is unmounted.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { AmountField } from '../../../components/controls/AmountField';
import { Badge, Pill, RedDot, Tag } from '../../../components/controls/Badge';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { Checkbox } from '../../../components/controls/Checkbox';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { IconButton } from '../../../components/controls/IconButton';
import { PhoneField } from '../../../components/controls/PhoneField';
import { PhotosField } from '../../../components/controls/PhotosField';
import { SearchField } from '../../../components/controls/SearchField';
import { SegmentedControl } from '../../../components/controls/SegmentedControl';
import { SlideVerify } from '../../../components/controls/SlideVerify';
import { StarRatingInput } from '../../../components/controls/StarRating';
import { Stepper } from '../../../components/controls/Stepper';
import { SwitchRow } from '../../../components/controls/SwitchRow';
import { Tabs } from '../../../components/controls/Tabs';
import { PasswordField, ReadOnlyField, TextField } from '../../../components/controls/TextField';
import { TextLink } from '../../../components/controls/TextLink';
import { UploadTile } from '../../../components/controls/UploadTile';
import { VerificationCodeField } from '../../../components/controls/VerificationCodeField';
import { Icon } from '../../../components/icons/Icon';
import { space } from '../../../components/tokens';
import { useCountdown } from '../../../hooks/useCountdown';
import { KitColumn, KitColumns, KitEntry, LabelledSample, SampleRow } from './kitLayout';

/**
 * Each group is a component of its own and holds its own state. Typing into a field therefore
 * renders Fields again, but not the other three groups.
 */
export const Controls = () => (
  <KitColumns>
    <Buttons />
    <Selection />
    <Fields />
    <UploadsAndChecks />
  </KitColumns>
);

/**
 * Each row holds the kind, a label, when to use it and when not to. The constant assertion keeps
 * every kind as a literal type and every row as a tuple of four; otherwise kind would be a mere
 * string after destructuring. The kind is also the React key, so it may occur only once.
 */
const KINDS = [
  ['primary', '提交', 'the main action of a screen', 'twice on a screen'],
  ['outline', '取消', 'a second action, beside the main one', 'as the only button of a page'],
  ['ink', '重试', "the main action if the user doesn't buy anything", 'beside a primary button'],
  ['quiet', '跳过', 'an action that few users need', 'as the only way to continue'],
  ['danger', '删除', 'an action that deletes something', 'to close or cancel something'],
] as const;

/**
 * Every kind appears three times, as a usable, a busy and a disabled button, so the five rows of
 * KINDS give 15 buttons. A new row there is enough to show a new kind. The samples have no
 * onPress, so pressing them starts nothing. The entry for the large size passes no size and so
 * shows what Button does by default. The heights 52, 44 and 32 in the titles are plain text, which
 * has to be changed by hand along with Button.
 */
const Buttons = () => (
  <KitColumn title="Buttons">
    {KINDS.map(([kind, label, use, not]) => (
      <KitEntry key={kind} name={`Button kind="${kind}"`} use={use} not={not}>
        <View style={styles.row}>
          <Button kind={kind} label={label} style={styles.narrow} />
          <Button kind={kind} label={label} busy style={styles.narrow} />
          <Button kind={kind} label={label} disabled style={styles.narrow} />
        </View>
      </KitEntry>
    ))}
    <KitEntry name='Button icon, size="large" (52)' use="at the bottom of a page">
      <View style={styles.stack}>
        <Button icon="xsaoyisao" label="扫码买单" />
        <Button kind="ink" icon="xkefu" label="联系客服" />
        <Button kind="outline" icon="picture" label="保存图片" />
      </View>
    </KitEntry>
    <KitEntry name='size="medium" (44), size="small" (32)' use="medium in a card, small at the end of a row">
      <View style={styles.line}>
        <Button size="medium" label="保存" />
        <Button size="medium" kind="outline" icon="copy" label="复制" />
        <Button size="small" label="关注" />
        <Button size="small" kind="outline" label="已关注" />
      </View>
    </KitEntry>
    <KitEntry
      name="ButtonRow"
      use="buttons side by side; the last one is the main action, and wider"
      not="for more than three buttons"
    >
      <ButtonRow>
        <Button kind="outline" label="上一步" />
        <Button label="下一步" />
      </ButtonRow>
    </KitEntry>
    <KitEntry name="IconButton" use="an action whose icon everybody knows" not="for an icon that needs an explanation">
      <SampleRow>
        <LabelledSample name="rest">
          <IconButton name="xshoucang" label="收藏" />
        </LabelledSample>
        <LabelledSample name="filled">
          <IconButton name="xshoucang" filled color="danger" label="取消收藏" />
        </LabelledSample>
        <LabelledSample name="disabled">
          <IconButton name="xshoucang" disabled label="收藏" />
        </LabelledSample>
        <LabelledSample name="on a picture">
          <IconButton name="xa-fenxiangweifenxiang" onPicture label="分享" />
        </LabelledSample>
      </SampleRow>
    </KitEntry>
    <KitEntry name="TextLink" use="a short text that opens another page" not="for the next step: Button">
      <View style={styles.line}>
        <TextLink hasArrow label="查看全部" />
        <TextLink label="忘记密码？" />
      </View>
    </KitEntry>
  </KitColumn>
);

/**
 * Each label is at once the text, the React key and the value kept in the state, so the labels
 * must differ from each other.
 */
const CATEGORIES = ['全部', '美食', '咖啡甜点', '超市生鲜', '休闲娱乐', '美发'];
/**
 * Tabs identifies a tab by its key and displays its label. Here both are the same text, so the
 * state below holds the label.
 */
const PLAYS = ['兑换', '任务', '抽奖', '盲盒'].map((label) => ({ key: label, label }));
/**
 * Only 申请 gets a count, so that a tab with a number can be compared with tabs without one.
 */
const PEOPLE = ['好友', '群组', '申请', '黑名单', '电话薄'].map((label) => ({
  key: label,
  label,
  count: label === '申请' ? 2 : undefined,
}));
const ORDERS = ['线下订单', '线上订单'].map((label) => ({ key: label, label }));
/**
 * Used by two controls, the narrow and the small one, to compare both with the same options.
 */
const PERIODS = ['日', '月', '年'].map((label) => ({ key: label, label }));

/**
 * The handlers write straight into the state below, and the state goes back into the samples as
 * props. The samples are thus controlled: one whose handler is empty doesn't keep a change.
 */
function Selection() {
  // The initial values of this and the next three states, and of period, must be equal to a key or
  // label in the lists above. With another text, no option would match.
  const [category, setCategory] = useState('全部');
  const [play, setPlay] = useState('兑换');
  const [people, setPeople] = useState('好友');
  const [orders, setOrders] = useState('线下订单');
  // Both controls for periods share this value, so choosing 年 in one also selects it in the other.
  const [period, setPeriod] = useState('月');
  // This setting changes at once: its handler is asynchronous only in form and has nothing to wait
  // for. Compare it with needsApproval, which changes after a delay.
  const [notices, setNotices] = useState(true);
  const [needsApproval, setNeedsApproval] = useState(false);
  // Must match one of the two texts in the ChoiceCard entry character for character, since the
  // cards are compared with it by their whole text.
  const [card, setCard] = useState('颜色:深棕 / 网络:4G');
  const [agreed, setAgreed] = useState(true);
  // Belongs to the first Stepper, which has a maximum of 12. The second one has a fixed value of
  // 12, no maximum and an empty handler, so its number never changes.
  const [count, setCount] = useState(1);
  const [stars, setStars] = useState(4);
  // This field starts empty and shows its placeholder, while the next one starts with a text.
  // Together they show both looks of a SearchField, and each needs its own state so that typing in
  // one leaves the other alone.
  const [search, setSearch] = useState('');
  const [found, setFound] = useState('咖啡');
  // Several samples are chosen for their edge cases. The badges count 3, 28 and 128, to show one,
  // two and three digits. The last SwitchRow gets undefined instead of false, for a setting whose
  // value isn't known yet. The disabled one beside it is known to be off.
  return (
    <KitColumn title="Selection and search">
      <KitEntry name="Chip" use="an option that is on or off" not="to start an action: Button">
        <SampleRow>
          <LabelledSample name="rest">
            <Chip label="分红中" />
          </LabelledSample>
          <LabelledSample name="selected">
            <Chip selected label="分红中" />
          </LabelledSample>
          <LabelledSample name="opens a list">
            <Chip icon="down" label="排序" />
          </LabelledSample>
        </SampleRow>
      </KitEntry>
      <KitEntry name="ChipRow" use="many options; the row scrolls sideways" not="for fewer than four options">
        <ChipRow>
          {CATEGORIES.map((label) => (
            <Chip key={label} label={label} selected={label === category} onPress={() => setCategory(label)} />
          ))}
        </ChipRow>
      </KitEntry>
      <KitEntry
        name="Tabs"
        use="the parts of a page; with fullWidth as wide as the screen"
        not="to filter a list: ChipRow"
      >
        <Tabs tabs={PLAYS} selectedKey={play} onSelect={setPlay} />
        <View style={styles.edge}>
          <Tabs fullWidth tabs={PEOPLE} selectedKey={people} onSelect={setPeople} />
        </View>
      </KitEntry>
      <KitEntry name="SegmentedControl" use="two or three views of the same content" not="for four or more views">
        <SegmentedControl options={ORDERS} selectedKey={orders} onSelect={setOrders} />
        <SegmentedControl narrow options={PERIODS} selectedKey={period} onSelect={setPeriod} />
        <SegmentedControl small options={PERIODS} selectedKey={period} onSelect={setPeriod} />
      </KitEntry>
      <KitEntry name="SwitchRow" use="a setting that is saved at once" not="in a form that is sent: Checkbox">
        <View style={styles.edge}>
          <SwitchRow label="新消息通知" on={notices} onChange={async (on) => setNotices(on)} />
          <SwitchRow
            label="添加我为好友时需要我同意"
            on={needsApproval}
            onChange={async (on) => {
              // Waits 1.5 seconds, as a slow server would, so that there is time to see how the
              // row looks while a change is being saved. The promise of the handler ends only
              // after this wait.
              await new Promise((resolve) => setTimeout(resolve, 1500));
              // The value changes only now, after the wait. Until then, the row still receives the
              // old value in its prop on.
              setNeedsApproval(on);
            }}
          />
          <SwitchRow disabled label="免打扰" on={false} onChange={async () => {}} />
          <SwitchRow label="还不知道" on={undefined} onChange={async () => {}} />
        </View>
      </KitEntry>
      <KitEntry name="Checkbox" use="to accept terms" not="for a setting: SwitchRow">
        <SampleRow>
          <LabelledSample name="rest">
            <Checkbox label="未选" checked={false} onChange={() => {}} />
          </LabelledSample>
          <LabelledSample name="checked">
            <Checkbox label="已选" checked onChange={() => {}} />
          </LabelledSample>
          <LabelledSample name="disabled">
            <Checkbox disabled label="不可选" checked={false} onChange={() => {}} />
          </LabelledSample>
        </SampleRow>
        <Checkbox label="我已阅读并同意" checked={agreed} onChange={setAgreed}>
          <AppText>我已阅读并同意</AppText>
        </Checkbox>
      </KitEntry>
      <KitEntry
        name="ChoiceCard"
        use="a few options with a description of one or two lines"
        not="for options of one word: RadioGroup"
      >
        {['颜色:深棕 / 网络:4G', '颜色:米白 / 网络:4G'].map((spec) => (
          <ChoiceCard key={spec} label={spec} selected={spec === card} onPress={() => setCard(spec)}>
            <AppText strong>{spec}</AppText>
          </ChoiceCard>
        ))}
      </KitEntry>
      <KitEntry
        name="Badge, RedDot, Tag"
        use="a number of new items; a sign for something new; a status"
        not="as a button"
      >
        <View style={styles.line}>
          <Badge count={3} />
          <Badge count={28} />
          <Badge count={128} />
          <RedDot />
          <View>
            <Icon name="xxiaoxi-zhihui" size={26} />
            <View style={styles.onIcon}>
              <Badge onIcon count={7} />
            </View>
          </View>
        </View>
        <View style={styles.line}>
          <Tag tone="accent" label="进行中" />
          <Tag tone="success" label="已完成" />
          <Tag tone="warning" label="审核中" />
          <Tag tone="danger" label="已拒绝" />
          <Tag label="置顶" />
          <Tag tone="lit" label="默认" />
          <Tag tone="cyan" label="待收货" />
          <Tag tone="violet" label="积分" />
        </View>
      </KitEntry>
      <KitEntry name="Pill" use="a status on a photo or a coloured header" not="in a white card: Tag">
        <View style={styles.line}>
          <Pill hasDot label="砍价中" />
          <Pill label="已结束" tone="white" />
          <Pill small label="待审核" tone="bright" />
          <Pill small label="进行中" tone="running" />
          <Pill small label="已成团" tone="success" />
          <Pill small label="已拒绝" tone="danger" />
          <Pill small label="未成团" tone="over" />
        </View>
      </KitEntry>
      <KitEntry name="Stepper" use="a small number of items" not="for amounts of money: AmountField">
        <View style={styles.line}>
          <Stepper label="数量" value={count} max={12} onChange={setCount} />
          <Stepper label="份数" value={12} onChange={() => {}} />
        </View>
      </KitEntry>
      <KitEntry name="StarRatingInput" use="to rate something" not="to show a rating: StarRatingDisplay">
        <StarRatingInput value={stars} onChange={setStars} />
      </KitEntry>
      <KitEntry name="SearchField" use="a search; set background=card on a grey page">
        <View style={styles.search}>
          <SearchField placeholder="搜索商家、订单或消息" value={search} onChangeText={setSearch} />
        </View>
        <View style={styles.search}>
          <SearchField placeholder="搜索" value={found} onChangeText={setFound} />
        </View>
      </KitEntry>
    </KitColumn>
  );
}

/**
 * The TextField samples pass form={undefined} because they belong to no form: their values live in
 * the states below. The errors are fixed texts as well, so they show how an error looks and not
 * how input is checked.
 */
function Fields() {
  // Starts empty, so that the placeholder can be seen together with the hint and the mark for a
  // required field.
  const [name, setName] = useState('');
  // One character, to fit the error about a name with fewer than two. The error stays even after a
  // longer name has been typed, because nothing here checks the length.
  const [short, setShort] = useState('慢');
  // Starts with 15 of the 200 characters allowed, so the counter has something to count.
  const [words, setWords] = useState('豆子换成了云南小粒，欢迎来尝尝');
  const [phone, setPhone] = useState('13800000001');
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('lumora88');
  // This amount starts empty and the next one is filled in, to show AmountField without and with
  // an error.
  const [amount, setAmount] = useState('');
  // Fits the error about too high an amount. No balance is compared with it, so a smaller number
  // doesn't remove the error.
  const [tooMuch, setTooMuch] = useState('2000');
  // Connects the two sides of the code field: onSend starts the countdown, and its seconds go back
  // into the field as secondsLeft. No message is sent. The handler is wrapped in a function, so
  // start gets no arguments from the field.
  const countdown = useCountdown();
  return (
    <KitColumn title="Fields">
      <KitEntry name="TextField" use="any text" not="for codes, phone numbers and amounts: they have their own fields">
        <TextField
          required
          form={undefined}
          label="店铺名称"
          hint="与营业执照上的名称一致"
          placeholder="请输入店铺名称"
          value={name}
          onChangeText={setName}
        />
      </KitEntry>
      <KitEntry name="error" use="says what is wrong, and how to correct it">
        <TextField form={undefined} error="店铺名称至少2个字" value={short} onChangeText={setShort} />
      </KitEntry>
      <KitEntry name="ReadOnlyField" use="a value that the user can't change">
        <ReadOnlyField value="慢时光咖啡" />
      </KitEntry>
      <KitEntry name="multiline, maxLength" use="a long text; shows the number of characters">
        <TextField multiline form={undefined} maxLength={200} value={words} onChangeText={setWords} />
      </KitEntry>
      <KitEntry name="PhoneField" use="a phone number; removes spaces and the country code">
        <PhoneField value={phone} onChangeText={setPhone} />
      </KitEntry>
      <KitEntry name="VerificationCodeField" use="a code from a message; gets the focus once the code has been sent">
        <VerificationCodeField
          placeholder="请输入验证码"
          value={code}
          secondsLeft={countdown.seconds}
          onSend={() => countdown.start()}
          onChangeText={setCode}
        />
      </KitEntry>
      <KitEntry name="PasswordField" use="to sign in" not="to pay: PaymentPasswordInput">
        <PasswordField value={password} onChangeText={setPassword} />
      </KitEntry>
      <KitEntry name="AmountField" use="the only amount of a page" not="for one of several amounts: TextField">
        <AmountField label="付款金额（元）" value={amount} onChangeText={setAmount} />
        <AmountField label="提现金额" formError="金额无效或超过可提现余额" value={tooMuch} onChangeText={setTooMuch} />
      </KitEntry>
    </KitColumn>
  );
}

/**
 * A picture written into the code, so the samples need neither a file nor a network. It is a
 * square of 102 by 102 with a circle of radius 32 around its centre at 51, which thus reaches from
 * 19 to 83 in both directions. The # of each colour has to be written as %23, because a plain #
 * would end the data and begin the fragment of the URL.
 */
const PHOTO =
  "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='102' height='102'%3E%3Crect width='102' height='102' fill='%23a4643c'/%3E%3Ccircle cx='51' cy='51' r='32' fill='%23f4dcc0'/%3E%3C/svg%3E";

/**
 * The combination of props decides which state an UploadTile shows: no uri for an empty tile, a
 * uri with percent for a running upload, a uri with onRemove for a finished one, and isUploading
 * without a uri if there is neither a preview nor a percentage. All handlers are empty, so adding,
 * removing or choosing a cover changes nothing, and solving the SlideVerify has no consequence.
 * PhotosField gets the same picture twice, so its uris are not unique here.
 */
const UploadsAndChecks = () => (
  <KitColumn title="Uploads and checks">
    <KitEntry name="UploadTile" use="one photo to upload" not="to show a photo: Picture">
      <View style={styles.tiles}>
        <LabelledSample name="empty">
          <UploadTile onPress={() => {}} />
        </LabelledSample>
        <LabelledSample name="uploading, with percent">
          <UploadTile uri={PHOTO} percent={64} onPress={() => {}} />
        </LabelledSample>
        <LabelledSample name="filled">
          <UploadTile uri={PHOTO} onPress={() => {}} onRemove={() => {}} />
        </LabelledSample>
        <LabelledSample name="uploading">
          <UploadTile isUploading onPress={() => {}} />
        </LabelledSample>
        <LabelledSample name="document">
          <UploadTile watermark="加密" uri={PHOTO} onPress={() => {}} onRemove={() => {}} />
        </LabelledSample>
      </View>
    </KitEntry>
    <KitEntry
      name="PhotosField"
      use="several photos; with onChooseCover, the first one is the cover"
      not="for one photo: DocumentField"
    >
      <PhotosField
        showsCount
        label="商品图片"
        uris={[PHOTO, PHOTO]}
        maxPhotos={20}
        isUploading={false}
        placeholder="添加图片"
        onAdd={() => {}}
        onRemove={() => {}}
        onChooseCover={() => {}}
      />
    </KitEntry>
    <KitEntry name="SlideVerify" use="before a code is sent by SMS" not="before other actions">
      <SlideVerify onVerifySuccess={() => {}} />
    </KitEntry>
  </KitColumn>
);

/**
 * The negative margin of edge widens its content by space.l on both sides, for the tabs and
 * switches that are meant to span the full width. The badge of onIcon is placed relative to the
 * View around the icon: it starts 14 points from the left of an icon 26 wide, so it covers the
 * right-hand 12 points, and rises 8 above the top. In narrow, flex gives the three buttons of a
 * row equal widths, and the small padding leaves room for their labels.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s },
  narrow: { flex: 1, paddingHorizontal: space.xs },
  stack: { gap: space.m },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  edge: { marginHorizontal: -space.l },
  onIcon: { position: 'absolute', top: -8, left: 14 },
  search: { flexDirection: 'row' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 24 },
});
