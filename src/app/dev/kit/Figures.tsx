/*
 * Fills a developer page with four columns that draw components with fixed sample values, and each
 * entry also says what its component is for. Rendering needs no request for data: amounts, dates,
 * pictures and the article come from constants at the bottom. Those constants are evaluated from
 * top to bottom when the module loads, so createPicture has to stand above PICTURES, and both
 * PICTURES and row above ARTICLE. The components can stand above the constants because they read
 * them while rendering, after the module has loaded. Time depends on the width of the screen, and
 * PosterSample holds a ref through which its button reaches the poster.
 */
import { useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Gradient } from '../../../components/base/Gradient';
import { NumberText } from '../../../components/base/NumberText';
import { Picture } from '../../../components/base/Picture';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { BarChart, ChartLegend } from '../../../components/figures/BarChart';
import { Carousel } from '../../../components/figures/Carousel';
import { CopyableRow } from '../../../components/figures/CopyableRow';
import { Countdown } from '../../../components/figures/Countdown';
import { DividendProgress } from '../../../components/figures/DividendProgress';
import { GroupSeats } from '../../../components/figures/GroupSeats';
import { HelpButton } from '../../../components/figures/HelpButton';
import { HiddenPoster } from '../../../components/figures/HiddenPoster';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { QrCode } from '../../../components/figures/QrCode';
import { QrCodePoster } from '../../../components/figures/QrCodePoster';
import { Icon } from '../../../components/icons/Icon';
import { Section } from '../../../components/lists/ListRow';
import { Article } from '../../../components/richText/Article';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { savePosterToAlbum } from '../../../services/sharing/savePosterToAlbum';
import { KitColumn, KitColumns, KitEntry, LabelledSample } from './kitLayout';

/** Samples of amounts, progress, charts, images, codes and long texts. */
export const Figures = () => (
  <KitColumns>
    <Amounts />
    <Time />
    <Codes />
    <Texts />
  </KitColumns>
);

/**
 * Shows one component in its sizes first, then with missing, reduced and non-money values, then
 * the charts. The size labels such as "l 48" are plain text, so they must be edited by hand when
 * the sizes of Amount change. The s line passes no size at all and so shows the default. The m
 * line gives the same amount once as the string "268.5" and once as a number, which shows that
 * both types are accepted. The last chart gets undefined bars, not an empty list, because
 * undefined stands for loading.
 */
const Amounts = () => (
  <KitColumn title="Money" background="background">
    <KitEntry
      name="Amount"
      use="every amount of money; size l only once on a screen"
      not="for order numbers and dates: AppText"
    >
      <Card style={styles.lines}>
        <LabelledLine label="l 48">
          <Amount size="l" value={3478.5} />
        </LabelledLine>
        <LabelledLine label="m 28">
          <Amount size="m" color="accentText" value="268.5" />
          <Amount size="m" value={268.5} />
        </LabelledLine>
        <LabelledLine label="s 20">
          <Amount showsSign unit="" color="accentText" value={4.3} />
          <Amount showsSign unit="" value={-200} />
          <Amount showsSign unit="" color="danger" value={-3.6} />
        </LabelledLine>
        <LabelledLine label="xs 16">
          <Amount size="xs" color="textSoft" value={4286.5} />
          <Amount size="xs" showsSign unit="" color="accentText" value={678.95} />
          <Amount size="xs" showsSign unit="" value={-36.8} />
        </LabelledLine>
      </Card>
    </KitEntry>
    <KitEntry name="Amount" use="also a percentage or a number of items; shows — if the value is missing">
      <Card style={styles.readings}>
        <LabelledSample name="missing">
          <Amount value={undefined} />
        </LabelledSample>
        <LabelledSample name="former price">
          <Amount decimals="shortest" value={99} formerPrice={128} />
        </LabelledSample>
        <LabelledSample name="percentage">
          <Amount unit="%" value={12} />
        </LabelledSample>
        <LabelledSample name="number of items">
          <Amount unit="笔" value={63} />
        </LabelledSample>
      </Card>
    </KitEntry>
    <AppText kind="heading">Charts</AppText>
    <KitEntry
      name="BarChart"
      use="a number for each day; pressing a bar shows its value"
      not="for two or three numbers: write them as text"
    >
      <Card>
        <BarChart bars={BARS} unit="笔" />
      </Card>
    </KitEntry>
    <KitEntry
      name="BarChart"
      use="amounts of money; pressing a bar shows the cents. Charts about shops have their own colour"
    >
      <Card style={styles.lines}>
        <BarChart color="shops" bars={REVENUE} unit="¥" />
        <ChartLegend color="shops" label="营业额" />
      </Card>
    </KitEntry>
    <KitEntry name="BarChart" use="with undefined bars while the data is loading">
      <Card>
        <BarChart bars={undefined} unit="笔" />
      </Card>
    </KitEntry>
  </KitColumn>
);

/**
 * A function with a body because it calls a hook, unlike the other columns. Several figures here
 * are written twice and have to be changed together: 3460 of 5000 is 69.2 %, which the bar gets as
 * 69, and the text 3/5 repeats taken={3} and total={5}. The second Instalments sample is finished
 * because its 33 paid parts are the full number. The Countdown with endMs 0 ends at the start of
 * 1970, so it shows the state after the end.
 */
function Time() {
  // Carousel takes its width as a number, so the width is worked out from the screen before
  // rendering. A screen 360 wide gives 360 minus twice space.l; from 390 upwards the result stays
  // at 390 minus twice space.l. The hook has to be called here, at the top level of the component,
  // and not inside the JSX callback that maps the pictures.
  const width = usePictureWidth();
  return (
    <KitColumn title="Time and progress" background="background">
      <KitEntry
        name="Countdown"
        use="the time that is left to take part in something"
        not="for the wait until the next SMS: useCountdown"
      >
        <View style={styles.times}>
          <Countdown large endMs={IN_A_DAY} />
          <Countdown endMs={IN_A_DAY} />
          <Countdown endMs={0} />
        </View>
      </KitEntry>
      <KitEntry name="ProgressBar" use="the progress of one thing" not="while waiting for a response: LoadingState">
        <Card style={styles.bars}>
          <View style={styles.bar}>
            <View style={styles.between}>
              <AppText kind="title">砍价进度</AppText>
              <AppText>
                还需 <Amount color="accentText" value={36.4} />
              </AppText>
            </View>
            <ProgressBar label="砍价进度" percent={63} />
          </View>
          <View style={styles.bar}>
            <View style={styles.between}>
              <AppText strong>已完成</AppText>
              <Icon name="xchenggong" color="success" />
            </View>
            <ProgressBar thin label="已完成" percent={100} color="success" />
          </View>
        </Card>
        <Gradient colors={['#FFA726', '#F97316']} style={styles.gold}>
          <AppText color="onGold">
            成长值 <Amount size="m" unit="" decimals={0} color="onGold" value={3460} />
            <NumberText size="xs" color="onGold">
              {' / 5000'}
            </NumberText>
          </AppText>
          <ProgressBar label="成长值" percent={69} color="onGold" />
        </Gradient>
      </KitEntry>
      <KitEntry
        name="DividendProgress"
        use="the 33 instalments of a dividend right"
        not="for other progress: ProgressBar"
      >
        <Card style={styles.bars}>
          <Instalments paid={12} word="进行中" color="accentText" />
          <Instalments paid={33} word="已结束" color="success" />
        </Card>
        <Gradient name="dividend" style={styles.cyan}>
          <DividendProgress onCyan paid={5} />
        </Gradient>
      </KitEntry>
      <KitEntry
        name="GroupSeats"
        use="the members and free places of a group of up to six"
        not="for larger groups: ProgressBar"
      >
        <Card style={styles.bar}>
          <View style={styles.between}>
            <AppText kind="title">拼团进度</AppText>
            <NumberText>3/5</NumberText>
          </View>
          <GroupSeats taken={3} total={5} />
        </Card>
      </KitEntry>
      <AppText kind="heading">Pictures</AppText>
      <KitEntry name="Carousel" use="several pictures of one thing; the dots can't be pressed">
        <View style={styles.rounded}>
          <Carousel width={width}>
            {PICTURES.slice(0, 3).map((uri) => (
              <Picture key={uri} uri={uri} style={styles.banner} />
            ))}
          </Carousel>
        </View>
      </KitEntry>
    </KitColumn>
  );
}

/**
 * Besides the filled samples, two values are left out on purpose of the display: a CopyableRow
 * with null and a QrCode with undefined text, so both empty states can be seen beside the normal
 * ones. The long order number uses labelAbove, which the shorter values do without. PosterSample
 * is a component of its own because it needs a ref.
 */
const Codes = () => (
  <KitColumn title="Codes" background="background">
    <KitEntry
      name="QrCode"
      use="a code that another phone scans"
      not="on a coloured background: the code needs white around it"
    >
      <Card style={styles.code}>
        <QrCode label="慢时光咖啡的收款码" text="https://lumora.example/pay.html?share=275001" />
        <View>
          <AppText kind="title" center>
            慢时光咖啡
          </AppText>
          <AppText kind="small" color="textSoft" center>
            请使用微信、支付宝扫码付款
          </AppText>
        </View>
      </Card>
    </KitEntry>
    <KitEntry name="CopyableRow" use="a number or code that the user may need elsewhere; place it in a Section">
      <Section>
        <CopyableRow label="订单号" value="LM20261221123604" />
        <CopyableRow label="邀请码" value="TALENT88" />
        <CopyableRow label="物流单号" value={null} />
        <CopyableRow labelAbove label="商城订单号" value="ORD17979951234560042" />
      </Section>
    </KitEntry>
    <KitEntry name="QrCode" use="with undefined text while the code is loading">
      <Card style={styles.code}>
        <QrCode label="邀请码" text={undefined} size={120} />
      </Card>
    </KitEntry>
    <PosterSample />
  </KitColumn>
);

/**
 * Sample of a poster that can be saved to the album. On real pages, render the `HiddenPoster` before the `Screen`, so
 * that the screen covers it.
 */
function PosterSample() {
  // Null until React has mounted the poster, and null again after it is unmounted. The button
  // therefore reads poster.current inside onPress, at the moment of the press; reading it during
  // the first render would pass on null for good. The promise of savePosterToAlbum is dropped with
  // void, so nothing here waits for the saving or reacts to its result. The width 318 given to
  // HiddenPoster is repeated in styles.poster, and both have to change together.
  const poster = useRef<ViewInstance>(null);
  return (
    <KitEntry
      name="QrCodePoster"
      use="an image to save to the album; place it in a HiddenPoster"
      not="on the visible page"
    >
      <View style={styles.poster}>
        <HiddenPoster ref={poster} width={318}>
          <QrCodePoster
            label="邀请码"
            code="TALENT88"
            link="https://lumora.example/?ref=TALENT88"
            missingLinkText="邀请码加载中，二维码稍后展示"
            hint="微信、支付宝等扫码打开页面，使用我的邀请码注册"
          />
        </HiddenPoster>
      </View>
      <Button
        kind="outline"
        label="保存推广图到相册"
        onPress={() => void savePosterToAlbum(poster.current, { savedText: '推广图（邀请码与二维码）已保存到相册' })}
      />
    </KitEntry>
  );
}

/**
 * Article receives the whole text as one HTML string, while its title and note are separate props
 * and do not occur in that string. Changes to the sample text belong in ARTICLE, changes to the
 * heading belong here.
 */
const Texts = () => (
  <KitColumn title="Texts">
    <KitEntry
      name="Article"
      use="long texts from the server; a wide table scrolls sideways"
      not="for the description of a product: ProductDetailRichText"
    >
      <Article title="分红权是怎么算的？" note="支付与消费券 · 2026-12-18" html={ARTICLE} />
    </KitEntry>
    <KitEntry name="HelpButton" use="explains a number or term that not everybody knows">
      <View style={styles.between}>
        <AppText>分红权重 0.15%</AppText>
        <HelpButton title="分红权重说明" text="分红权重由AI自动计算，权重计算方式实时变动不固定。" />
      </View>
    </KitEntry>
  </KitColumn>
);

/**
 * One row of the size samples. The children are placed directly in the row, not in a wrapper, so
 * space-between spreads the label and each amount across the full width. With three amounts there
 * are four items and three equal spaces between them.
 */
const LabelledLine = ({ label, children }: { label: string; children: React.ReactNode }) => (
  <View style={styles.line}>
    <AppText kind="caption" color="textFaint" style={styles.size}>
      {label}
    </AppText>
    {children}
  </View>
);

/**
 * The number of paid parts feeds both the bar and the caption, so these two agree. The word and
 * its colour come from the caller and are not derived from paid: whoever passes 33 must also pass
 * the word for "finished". With decimals set to 0 the caption shows a whole number, such as 12,
 * since parts are counted and not measured.
 */
const Instalments = ({ paid, word, color }: { paid: number; word: string; color: 'accentText' | 'success' }) => (
  <View style={styles.bar}>
    <DividendProgress paid={paid} />
    <View style={styles.between}>
      <AppText kind="small" color="textSoft">
        已分红期数 <Amount size="xs" unit="" decimals={0} value={paid} /> 期
      </AppText>
      <AppText kind="small" strong color={color}>
        {word}
      </AppText>
    </View>
  </View>
);

/** The width of a column without its padding. */
const usePictureWidth = () => Math.min(390, useScreenSize().width) - 2 * space.l;
/**
 * Computed once when the module loads: 78,369,000 ms are 21 hours, 46 minutes and 9 seconds. Both
 * running countdowns share this end, so they show the same time, and mounting the page again
 * continues the countdown instead of restarting it. Moving the expression into the component would
 * shift the end at each render.
 */
const IN_A_DAY = Date.now() + 78_369_000;
/**
 * The month is index + 9, so the four values get the labels 9月, 10月, 11月 and 12月. A fifth value
 * would be labelled 13月; to add one, lower the 9 as well. The values have cents so that pressing a
 * bar has some to show.
 */
const REVENUE = [8642.35, 12_860, 23_418.9, 17_205.06].map((value, index) => ({ label: `${index + 9}月`, value }));
/**
 * The day is 17 + index, which gives 12-17 for 42 up to 12-23 for 63. The label is built as text
 * without calendar arithmetic, so the list can grow to 15 values before it passes 12-31.
 */
const BARS = [42, 58, 71, 64, 49, 55, 63].map((value, index) => ({ label: `12-${17 + index}`, value }));

/**
 * Builds a picture as a data URI, so no image file has to be loaded. The encoding is necessary: a
 * bare # would begin the fragment of the URI and cut off the drawing, so #fff becomes %23fff. It
 * also turns each double quote into %22, which lets the result stand inside the src="..."
 * attribute in ARTICLE. At the banner height of 200, the proportions 716 by 400 correspond to a
 * width of 358.
 */
const createPicture = (colour: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="716" height="400"><rect width="716" height="400" fill="${colour}"/><circle cx="358" cy="200" r="120" fill="#fff"/></svg>`,
  )}`;
/**
 * The colours must differ, because Carousel's pictures use their URI as the React key and equal
 * colours give equal URIs. The carousel takes the first three and ARTICLE embeds the first. Since
 * map also passes the index and the array, a second parameter added to createPicture would receive
 * the index.
 */
const PICTURES = [colors.gold, colors.ember, colors.lit, colors.ticket, colors.emberPale].map(createPicture);

/**
 * Joins the cells with an empty string, because putting the array straight into the template would
 * place commas between them. For example, row('a', 'b') gives <tr><td>a</td><td>b</td></tr>. The
 * cells are inserted as HTML without escaping, so a < in a cell would be read as markup.
 */
const row = (...cells: string[]) => `<tr>${cells.map((cell) => `<td>${cell}</td>`).join('')}</tr>`;
/**
 * The table follows the rule in its own list: amount times rate times 5, spread over 33 parts. For
 * ¥100.00 at 10% that is 100 × 0.10 × 5 = 50, and 50 / 33 = 1.515, shown as ¥1.52; 12% gives 60
 * and 1.82, 15% gives 75 and 2.27. These results are typed in, so a new rate needs new sums. Each
 * row needs five cells to match the five headings, and five columns make the table wide enough to
 * try the sideways scrolling.
 */
const ARTICLE = `<p>在支持积分比的店铺付款后，您会得到一份<b>分红权</b>，它分期回到您的消费券余额。</p>
  <h2>三步看懂</h2><ol><li>到店扫码付款</li><li>支付金额乘以店铺的积分比，再乘以5</li><li>分33期返还，可在订单里查看进度</li></ol>
  <h2>举个例子</h2><table><tr><th>支付金额</th><th>积分比</th><th>分红权</th><th>每期约</th><th>返还方式</th></tr>
  ${row('¥100.00', '10%', '¥50.00', '¥1.52', '消费券')}${row('¥100.00', '12%', '¥60.00', '¥1.82', '消费券')}${row('¥100.00', '15%', '¥75.00', '¥2.27', '消费券')}</table>
  <blockquote>分红仅作为参考，具体的分红奖励由地区的订单量和购物行为影响</blockquote>
  <p><img src="${PICTURES[0]}" alt="一杯咖啡"></p>
  <h3>哪些情况不计算？</h3><ul><li>已退款的订单</li><li>积分比为0%的店铺，详见<a href="https://lumora.example">《消费券规则》</a></li></ul>
  <script>alert(1)</script><div onclick="alert(1)"></div>`;

/**
 * The style line aligns on the baseline, so that a small label and a large amount stand on the
 * same line of writing; between aligns on the centres, which suits rows with an icon. The style
 * rounded needs overflow hidden, otherwise the pictures of the carousel would cover its round
 * corners.
 */
const styles = StyleSheet.create({
  lines: { gap: space.m },
  line: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: space.m },
  size: { width: 44 },
  readings: { flexDirection: 'row', justifyContent: 'space-around', paddingVertical: space.m },
  pair: { flexDirection: 'row', gap: space.s },
  half: { flex: 1 },
  times: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s,
  },
  bars: { gap: space.l },
  bar: { gap: space.s },
  between: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  gold: { gap: space.s, padding: space.l, borderRadius: radius.l },
  cyan: { padding: space.xl, borderRadius: radius.l },
  rounded: { overflow: 'hidden', borderRadius: radius.l },
  banner: { height: 200 },
  photo: { height: 180, borderRadius: radius.m },
  poster: { width: 318, height: 440, alignSelf: 'center' },
  code: { alignItems: 'center', gap: space.m, paddingTop: 24, paddingBottom: space.xl },
});
