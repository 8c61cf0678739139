import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { Chip } from '../../../components/controls/Chip';
import { SLIDE_VERIFY_TITLE, SlideVerifyContent } from '../../../components/controls/SlideVerifyDialog';
import { TextLink } from '../../../components/controls/TextLink';
import { ActionSheet } from '../../../components/layers/ActionSheet';
import { AlertCard } from '../../../components/layers/AlertCard';
import { CalendarDay } from '../../../components/layers/Calendar';
import { DateRangeSheet } from '../../../components/layers/DateRangeSheet';
import { Dialog } from '../../../components/layers/Dialog';
import { FilterPanel } from '../../../components/layers/FilterPanel';
import { DateRangeFilter, FilterGroup, FilterSheet } from '../../../components/layers/FilterSheet';
import { MediaViewer } from '../../../components/layers/MediaViewer';
import { PaymentPasswordPrompt } from '../../../components/layers/PaymentPasswordPrompt';
import { ShareSheet } from '../../../components/layers/ShareSheet';
import { Sheet } from '../../../components/layers/Sheet';
import { ToastBubble } from '../../../components/layers/ToastHost';
import { RegionPicker } from '../../../components/region/RegionPicker';
import { colors, space } from '../../../components/tokens';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { presentAlert } from '../../../platform/alerts/alert';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { addDays, toDay, type DayRange } from '../../../services/formats/calendar';
import { showToast } from '../../../services/toast';
import { KitColumn, KitColumns, KitEntry, LabelledSample, SampleRow } from './kitLayout';

/** Samples of everything that opens above a page. The button "打开" (open) shows each of them. */
export const Layers = () => (
  <KitColumns>
    <KitColumn title="Sheets">
      <KitEntry
        name="Sheet"
        use="choices or a form that belong to the page below"
        not="for one short question: showConfirm()"
      >
        <LayerSample>
          {(layer) => (
            <Sheet {...layer} title="到账银行卡" footer={<Button label="确定" onPress={layer.onClose} />}>
              <AppText>山城银行</AppText>
              <AppText>云岭商业银行</AppText>
            </Sheet>
          )}
        </LayerSample>
      </KitEntry>
      <KitEntry
        name="ActionSheet"
        use="a choice between several actions"
        not="for a question with yes or no: showConfirm()"
      >
        <LayerSample>
          {(layer) => (
            <ActionSheet
              {...layer}
              title="请选择图片来源"
              message="您选择的照片将用于设置个人头像，仅在个人资料中展示。"
              actions={[
                { label: '拍照', onPress: () => showToast('拍照') },
                { label: '从相册选择', onPress: () => showToast('从相册选择') },
                {
                  label: '删除当前头像',
                  isDestructive: true,
                  // Leads from the sheet to a second question, as a destructive action should be
                  // confirmed. A new dialog origin is created at each press. The answer is dropped
                  // with void, so yes and no have the same effect here: nothing is deleted.
                  onPress: () =>
                    void showConfirm(createDialogOrigin(), '删除头像', '确定要删除吗？', {
                      no: '取消',
                      yes: '删除',
                      isDestructive: true,
                    }),
                },
              ]}
            />
          )}
        </LayerSample>
      </KitEntry>
      <KitEntry name="ShareSheet" use="several ways to share something" not="for only one way: a button">
        <LayerSample>
          {(layer) => (
            <ShareSheet
              {...layer}
              title="分享到微信（小程序）"
              hint="好友在微信内打开Lumora小程序即可参与，无需Lumora APP。也可复制链接或全文。"
              targets={[
                { label: '微信好友', icon: 'xxiaoxi-zhihui', onPress: noop },
                { label: '微信朋友圈', icon: 'aperture', onPress: noop },
                { label: '打开支付宝小程序', icon: 'xsaoyisao', onPress: noop },
                { label: '复制链接', icon: 'link', onPress: () => showToast('已复制') },
                { label: '复制全文', icon: 'file', onPress: () => showToast('已复制') },
                { label: '更多分享…', icon: 'xgengduo', onPress: noop },
              ]}
            />
          )}
        </LayerSample>
      </KitEntry>
    </KitColumn>
    <KitColumn title="Dates and filters">
      <KitEntry
        name="DateRangeSheet"
        use="a first and a last date, for lists with PeriodChips"
        not="for one date: DayField"
      >
        <LayerSample>{(layer) => <PickedDays {...layer} />}</LayerSample>
      </KitEntry>
      <KitEntry name="CalendarDay" use="one day of a calendar, in all its states">
        <Days />
      </KitEntry>
      <KitEntry name="FilterSheet" use="several kinds of filters at once" not="for one kind: FilterPanel">
        <LayerSample>{(layer) => <Filters {...layer} />}</LayerSample>
      </KitEntry>
      <KitEntry name="FilterPanel" use="one kind of filter, below its chip; FilteredPage opens this panel">
        <LayerSample>{(layer) => <Panel {...layer} />}</LayerSample>
      </KitEntry>
    </KitColumn>
    <KitColumn title="Passwords, regions, checks">
      <KitEntry
        name="PaymentPasswordPrompt"
        use="an action that needs the payment password"
        not="for the password of the account"
      >
        <LayerSample>
          {(layer) => (
            <PaymentPasswordPrompt
              {...layer}
              purpose="组合支付 ¥86.00（含消费券），请输入支付密码以继续"
              amount={86}
              onFilled={async () => '支付密码错误，请重新输入'}
            >
              <TextLink label="还未设置支付密码？去设置" />
            </PaymentPasswordPrompt>
          )}
        </LayerSample>
      </KitEntry>
      <KitEntry
        name="RegionPicker"
        use="province, city and district"
        not="to choose the city whose shops are shown: CitySelect"
      >
        <LayerSample>
          {(layer) => (
            <RegionPicker
              {...layer}
              initProvince="贵州省"
              initCity="贵阳市"
              initDistrict="观山湖区"
              onConfirm={(...names) => showToast(names.join(' '))}
            />
          )}
        </LayerSample>
      </KitEntry>
      <KitEntry name="Dialog" use="something that the user must do before continuing" not="for a message: showAlert">
        <LayerSample>
          {(layer) => (
            <Dialog {...layer} title={SLIDE_VERIFY_TITLE}>
              <SlideVerifyContent onVerifySuccess={layer.onClose} />
            </Dialog>
          )}
        </LayerSample>
      </KitEntry>
    </KitColumn>
    <KitColumn title="Dialogs">
      <KitEntry
        name="showAlert"
        use="a message that the user must read; phones show their own dialog"
        not="for a success: showToast"
      >
        <Alerts />
      </KitEntry>
    </KitColumn>
    <KitColumn title="Toasts and pictures">
      <KitEntry name="showToast" use="a result in a few words" not="for a message that the user must read: showAlert">
        <View style={styles.toasts}>
          <ToastBubble kind="done" text="已复制" />
          <ToastBubble kind="failed" text="网络异常，请稍后重试" />
          <ToastBubble kind="busy" text="保存中..." />
          <ToastBubble kind="purpose" text="相机权限：用于扫描二维码和条形码" />
        </View>
      </KitEntry>
      <KitEntry name="MediaViewer" use="pictures and videos in full screen" not="to choose a picture: a grid">
        <LayerSample>{(layer) => <MediaViewer {...layer} initialIndex={1} media={PICTURES} />}</LayerSample>
      </KitEntry>
    </KitColumn>
  </KitColumns>
);

/**
 * Fills the required onPress of share targets that have no effect in this sample. It is a constant
 * below Layers, which works because Layers reads it only when rendering.
 */
const noop = () => {};

/**
 * The numbers only set the length of the list; each of the five entries has the same uri. The
 * entries can therefore be told apart by position but not by uri. MediaViewer is given
 * initialIndex 1, so the list must keep more than one entry.
 */
const PICTURES = [1, 2, 3, 4, 5].map(() => ({ uri: '/icon.svg' }));

/**
 * The props that each layer in LayerSample receives through {...layer}. The names must match the
 * props of the layers themselves, since the spread passes them on unchanged.
 */
interface SampleLayer {
  /**
   * Owned by LayerSample; a layer reads it but cannot change it directly.
   */
  visible: boolean;
  /**
   * Sets visible to false, which is the one way to close the layer from inside. Footer buttons and
   * finished checks call it too, for example the slide check on success.
   */
  onClose: () => void;
}

/**
 * The child is a function because the layer needs state that lives in here. It is called at each
 * render, also while the layer is closed, so the layer stays mounted with visible false. That is
 * why Filters and Panel still have their choices when they are opened again.
 */
function LayerSample({ children }: { children: (layer: SampleLayer) => React.ReactNode }) {
  // Each sample has a state of its own, so opening one layer leaves the others closed. A press
  // sets true, the child function runs again with visible true, and onClose sets it back to false.
  const [visible, setVisible] = useState(false);
  return (
    <>
      <Button label="打开" kind="quiet" size="small" onPress={() => setVisible(true)} />
      {children({ visible, onClose: () => setVisible(false) })}
    </>
  );
}

/**
 * The sheet starts with a range from 14 to 5 days before the current day, which is ten days with
 * both ends counted. From 2026-12-23 that would be 2026-12-09 to 2026-12-18.
 */
function PickedDays(layer: SampleLayer) {
  // The hook's whole result goes to the sheet as its filter, so the sheet and this sample share
  // one period. The hook is the reason why this is a component and not an inline function.
  const period = usePeriodFilter(['all', '7days', '30days', 'month']);
  return (
    <DateRangeSheet
      {...layer}
      hasClearButton
      filter={period}
      initialRange={{ first: addDays(toDay(), -14), last: addDays(toDay(), -5) }}
    />
  );
}

/**
 * Both filters are applied to the state at once, as soon as a chip or a day is chosen. Confirming
 * merely closes the sheet, and closing it in another way keeps the choices as well.
 */
function Filters(layer: SampleLayer) {
  // Has to equal one of the chip labels below, because a chip is selected by comparing its label
  // with this text. With an unknown text no chip would be selected.
  const [area, setArea] = useState('观山湖区');
  // Starts with a first day but no last day, so the sample opens on a half-filled range.
  const [range, setRange] = useState<DayRange>({ first: addDays(toDay(), -14) });
  // Clears the filters instead of returning to the initial values: the area becomes 全部 and the
  // range loses both days. The sheet stays open, since onClose is not called.
  const reset = () => {
    setArea('全部');
    setRange({});
  };
  return (
    <FilterSheet {...layer} title="筛选订单" onReset={reset} onConfirm={layer.onClose}>
      <FilterGroup title="城市 / 区域">
        {['全部', '贵阳市', '观山湖区', '南明区'].map((label) => (
          <Chip key={label} label={label} selected={label === area} onPress={() => setArea(label)} />
        ))}
      </FilterGroup>
      <DateRangeFilter range={range} onChange={setRange} latest={toDay()} />
    </FilterSheet>
  );
}

/**
 * The panel is controlled from here: a choice goes through onSelect into the state, and the new
 * selectedKey comes back with the next render.
 */
function Panel(layer: SampleLayer) {
  // Must be one of the keys in options, not a label; otherwise no option matches it.
  const [selectedKey, setSelectedKey] = useState('smart');
  // Object.entries keeps the written order for keys like these, so the options appear as listed.
  // Keys that look like whole numbers would be moved to the front.
  const options = Object.entries({ smart: '智能排序', score: '评分优先', sales: '销量优先', near: '距离优先' });
  // Rebuilt at each render, so it carries the current selectedKey. Each pair such as ['near',
  // '距离优先'] becomes { key: 'near', label: '距离优先' }.
  const filter = {
    title: '选择排序方式',
    selectedKey,
    onSelect: setSelectedKey,
    options: options.map(([key, label]) => ({ key, label })),
  };
  return <FilterPanel {...layer} top={0} header={null} filter={filter} />;
}

/**
 * Draws the same date in each state, so that differences come from the props alone. The object
 * maps the name of a state to its props, and the name serves as label and as React key.
 */
function Days() {
  // A fixed date keeps the samples equal from day to day; the state "today" is set by isToday and
  // does not depend on the clock.
  const day = '2026-12-08';
  // Gives 2026-12-07 and 2026-12-09. The place of the day in the range makes the state: 08 to 09
  // starts on it, 07 to 09 encloses it, and 07 to 08 ends on it.
  const [before, after] = [addDays(day, -1), addDays(day, 1)];
  return (
    <SampleRow>
      {Object.entries({
        day: {},
        first: { range: { first: day, last: after } },
        between: { range: { first: before, last: after } },
        last: { range: { first: before, last: day } },
        today: { isToday: true },
        outside: { isOutside: true },
      }).map(([name, props]) => (
        <LabelledSample key={name} name={name}>
          <View style={styles.day}>
            <CalendarDay day={day} {...props} />
          </View>
        </LabelledSample>
      ))}
    </SampleRow>
  );
}

/**
 * The tuple type lets Alerts spread an entry into presentAlert, so the order title, message,
 * buttons must fit that function's parameters. The type of the buttons is taken from AlertCard and
 * follows changes there. Titles must be unique, because they are the React keys.
 */
const ALERTS: [title: string, message: string, buttons: Parameters<typeof AlertCard>[0]['buttons']][] = [
  ['保存成功', '推广图（邀请码与二维码）已保存到相册', [{ text: '确定' }]],
  [
    '退出登录',
    '确定要退出登录吗？退出后需要重新登录才能使用相关功能。',
    [{ text: '取消', style: 'cancel' }, { text: '确定' }],
  ],
  [
    '删除地址',
    '确定要删除这个地址吗？',
    [
      { text: '取消', style: 'cancel' },
      { text: '删除', style: 'destructive' },
    ],
  ],
  ['分享到微信', '请选择分享位置', [{ text: '微信好友' }, { text: '朋友圈' }, { text: '取消', style: 'cancel' }]],
];

/**
 * Each card is drawn in the page, and pressing any of its buttons presents the same alert through
 * presentAlert. This allows the drawn card to be compared with the presented one. Which button was
 * pressed makes no difference.
 */
const Alerts = () =>
  ALERTS.map((alert) => (
    <View key={alert[0]} style={styles.ground}>
      <AlertCard title={alert[0]} message={alert[1]} buttons={alert[2]} onAnswer={() => presentAlert(...alert)} />
    </View>
  ));

/**
 * The negative margin of ground widens the scrim by space.l on both sides, beyond the content of
 * the column.
 */
const styles = StyleSheet.create({
  ground: { alignItems: 'center', marginHorizontal: -space.l, padding: space.xl, backgroundColor: colors.scrim },
  day: { width: 51, flexDirection: 'row' },
  toasts: { alignItems: 'center', gap: space.m },
});
