/*
 * Shows help questions in sections that can be searched. The typed text is debounced and then
 * given to `loadHelp`, whose groups become one `HelpGroupSection` each, with an
 * `ExpandableQuestion` per question. Which question is open is state of the page, and the sections
 * only report presses through `onToggle`. Groups and an error can arrive together: then the loaded
 * questions stay visible above the error card, and the hint that nothing was found is left out.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { HelpFaq } from '../../api/help/helpCentre';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { SearchField } from '../../components/controls/SearchField';
import { Icon } from '../../components/icons/Icon';
import { isIconName } from '../../components/icons/iconShapes';
import { useSectionTitleMargin } from '../../components/lists/SpacedSections';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyState, ErrorCard } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { SettingsSkeleton } from '../../components/page/Skeleton';
import { RichText } from '../../components/richText/RichText';
import { colors, radius, space } from '../../components/tokens';
import { useDebouncedSearchText } from '../../hooks/useDebouncedSearchText';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { loadHelp, type HelpGroup } from './helpGroups';

/** Questions of merchants and agents, by category. Pressing a question shows the answer below it. */
export function HelpCenter() {
  const navigation = useAppNavigation();
  const [text, setText] = useState('');
  // The field shows `text` at once, while loading and the announcement use this delayed value, so
  // that not every keystroke starts a search.
  const searchText = useDebouncedSearchText(text);
  // The search text is the argument for `loadHelp`, so a new text leads to another load. An empty
  // text is a valid argument too: it brings the full list.
  const help = useScreenData(searchText, loadHelp, { loadWhenSignedOut: true, whenEmpty: 'failed' });
  // A single key for the whole page, so opening a question closes the one that was open before in
  // any section. It isn't reset by a search: if "3-17" is open and the results contain question 17
  // in group 3, its answer is still shown.
  const [open, setOpen] = useState<string>();
  // Counts questions and not groups: two groups with three questions and one question give 4.
  // Without data the count is undefined, which is different from 0 results.
  useResultCountAnnouncement(searchText, help.data?.groups.flatMap(({ questions }) => questions).length);

  return (
    <Screen header={<ScreenHeader title="帮助中心" />}>
      <View style={styles.search}>
        <SearchField background="card" placeholder="搜索问题..." value={text} onChangeText={setText} />
      </View>
      <LoadableContent screenData={help} skeleton={<SettingsSkeleton />}>
        {({ groups, loadError }) => (
          <>
            {groups
              .filter(({ questions }) => questions.length > 0)
              .map((group) => (
                <HelpGroupSection key={group.id} group={group} open={open} onToggle={setOpen} />
              ))}
            {loadError && <ErrorCard message={loadError} onRetry={() => void help.reload()} />}
            {!loadError && groups.every(({ questions }) => questions.length === 0) && (
              <EmptyState drawing="puzzled" drawingWidth={180} title="未找到相关问题" hint="试试其他关键词或联系客服" />
            )}
          </>
        )}
      </LoadableContent>
      <Card style={styles.more}>
        <View style={styles.words}>
          <AppText strong>还没有找到答案？</AppText>
          <AppText kind="small" color="textSoft">
            我们的客服团队随时为您服务
          </AppText>
        </View>
        <Button size="small" kind="ink" label="联系客服" onPress={() => navigation.navigate('CustomerService')} />
      </Card>
    </Screen>
  );
}

interface GroupProps {
  group: HelpGroup;
  /** Key of the question whose answer is shown. */
  open?: string;
  /**
   * Gets the key that should be open from now on, or undefined if the open question was pressed
   * again. The page passes its state setter here directly.
   */
  onToggle: (key?: string) => void;
}

/**
 * Rendered only for groups that have questions, so a heading never stands above an empty card.
 */
function HelpGroupSection({ group: { id, name, icon, color, questions }, open, onToggle }: GroupProps) {
  // The badge appends two digits for the opacity, which works only with six-digit colours:
  // "#ff8800" becomes "#ff880015", about 8% opaque, as hexadecimal 15 is 21 of 255. "#f80" would
  // become "#f8015", which isn't a colour, so such values are replaced by the info colour. That
  // one needs six digits as well.
  const tint = color && /^#[\da-f]{6}$/i.test(color) ? color : colors.info;
  return (
    <View style={[styles.group, { marginTop: useSectionTitleMargin() }]}>
      <View style={styles.head}>
        <View style={[styles.badge, { backgroundColor: `${tint}15` }]}>
          <Icon name={isIconName(icon) ? icon : 'xzhanghao'} size={18} color={tint} />
        </View>
        <AppText kind="title" accessibilityRole="header" style={styles.words}>
          {name}
        </AppText>
      </View>
      <Card unpadded>
        {questions.map((question, index) => {
          // Contains the group's id because `open` is shared by all sections. With the question's
          // id alone, a question listed in two groups would open in both.
          const key = `${id}-${question.id}`;
          return (
            <View key={key} style={index > 0 && styles.line}>
              <ExpandableQuestion
                question={question}
                tint={tint}
                isOpen={open === key}
                onPress={() => onToggle(open === key ? undefined : key)}
              />
            </View>
          );
        })}
      </Card>
    </View>
  );
}

interface QuestionProps {
  question: HelpFaq;
  tint: string;
  isOpen: boolean;
  onPress: () => void;
}

/**
 * Holds no state: `isOpen` and `onPress` come from the section. A closed question is cut off after
 * two lines, and opening it shows the rest of the question too. The answer is mounted only while
 * it is open, so a long list doesn't render the HTML of every answer.
 */
function ExpandableQuestion({ question: { question, answer }, tint, isOpen, onPress }: QuestionProps) {
  // `RichText` gets its width as a number, here the screen width minus 84, such as 306 on a screen
  // 390 wide. The 84 has to fit the space beside the answer, so adjust it if the paddings change.
  const { width } = useScreenSize();
  return (
    <>
      <Touchable aria-expanded={isOpen} pressEffect="background" style={styles.question} onPress={onPress}>
        <Icon name="xbangzhuzhongxin" size={20} color={tint} />
        <AppText kind="lead" numberOfLines={isOpen ? undefined : 2} style={styles.words}>
          {question}
        </AppText>
        <Icon name={isOpen ? 'up' : 'down'} size={18} color="textFaint" />
      </Touchable>
      {isOpen && (
        <View style={styles.answer}>
          <RichText html={answer ?? ''} width={width - 84} textSize={15} underlined />
        </View>
      )}
    </>
  );
}

/**
 * `words` lets a text take the width that is left, so that icons and buttons beside it keep their
 * size. The automatic top margin of `more` moves the contact card to the bottom if there is room
 * to spare.
 */
const styles = StyleSheet.create({
  search: { flexDirection: 'row' },
  group: { gap: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  badge: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  line: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.line },
  question: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
  },
  answer: { paddingLeft: 48, paddingRight: space.l, paddingBottom: space.l },
  more: { marginTop: 'auto', flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
});
