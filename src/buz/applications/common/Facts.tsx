import { Children } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Picture } from '../../../components/base/Picture';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space, type Color } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

interface Photo {
  uri: string;
  /** Above a document, below a small photograph. */
  label?: string;
}

/** One line of an application: words, or what was uploaded. */
export type Fact =
  | {
      label: string;
      value: unknown;
      /** What the section is about. */
      isName?: boolean;
      color?: Color;
      lines?: number;
    }
  | { label: string; photos: Photo[]; note?: string; isUploaded?: boolean }
  /** As large as a card. Several stand side by side, each with its label. */
  | { documents: Photo[]; note?: string; isUploaded?: boolean };

export interface Section {
  title: string;
  /** Those that don't apply are left out of the table. */
  facts: (Fact | false | undefined)[];
}

/** An application as a page: everything in it to read, in the order in which it was filled in. */
export const ApplicationSections = ({ sections }: { sections: Section[] }) =>
  sections.map(({ title, facts }) => (
    <Card key={title} style={styles.card}>
      <AppText kind="title" accessibilityRole="header" style={styles.title}>
        {title}
      </AppText>
      <Facts facts={facts} />
    </Card>
  ));

export const Facts = ({ facts }: Pick<Section, 'facts'>) => (
  <Ruled>{facts.map((fact, index) => fact && <FactRow key={index} fact={fact} />)}</Ruled>
);

/** A line stands between the rows, and none after the last. */
const Ruled = ({ children }: { children: React.ReactNode }) =>
  Children.toArray(children).map((row, index) => (
    <View key={index} style={index > 0 && styles.ruled}>
      {row}
    </View>
  ));

function FactRow({ fact }: { fact: Fact }) {
  if ('value' in fact) return <Words {...fact} />;
  const photos = 'documents' in fact ? fact.documents : fact.photos;
  const isSeveral = 'documents' in fact && photos.length > 1;
  const label = 'documents' in fact ? (isSeveral ? undefined : photos[0]?.label) : fact.label;
  return (
    <View style={styles.pictures}>
      {!isSeveral && (
        <View style={styles.head}>
          <AppText kind="small" color="textSoft" style={styles.fill}>
            {label}
          </AppText>
          {fact.note && <Note {...fact} />}
        </View>
      )}
      <View style={styles.row}>
        {photos.map(({ uri, label }, index) =>
          'documents' in fact ? (
            <View key={index} style={styles.labelled}>
              {isSeveral && (
                <AppText kind="small" color="textSoft">
                  {label}
                </AppText>
              )}
              <Picture uri={uri} label={label} style={styles.document} />
              {isSeveral && fact.note && <Note {...fact} />}
            </View>
          ) : (
            <View key={index} style={styles.photo}>
              <Picture uri={uri} label={label ?? fact.label} style={styles.thumbnail} />
              {label && (
                <AppText kind="caption" color="textSoft" center>
                  {label}
                </AppText>
              )}
            </View>
          ),
        )}
      </View>
    </View>
  );
}

const Note = ({ note, isUploaded }: { note?: string; isUploaded?: boolean }) => (
  <View style={styles.note}>
    {isUploaded && <Icon name="check" size={16} color="success" strokeWidth={2.5} />}
    <AppText kind="small" strong={isUploaded} color={isUploaded ? 'success' : 'textSoft'}>
      {note}
    </AppText>
  </View>
);

/** As many letters of a label as fit beside its value. */
const LETTERS = 8;
const FEWER_LETTERS = 6;
const LETTER = 13;

function Words({ label, value, isName, color = 'text', lines }: Extract<Fact, { value: unknown }>) {
  const { isNarrow, isVeryNarrow } = useScreenSize();
  const letters = isNarrow ? FEWER_LETTERS : LETTERS;
  const isAbove = isVeryNarrow || label.length > letters;
  return (
    <View style={isAbove ? styles.above : styles.beside}>
      <AppText
        kind="small"
        color={color === 'text' ? 'textSoft' : color}
        style={!isAbove && [styles.label, { width: letters * LETTER }]}
      >
        {label}
      </AppText>
      <AppText
        selectable
        kind={isName ? 'title' : 'body'}
        color={color}
        numberOfLines={lines}
        style={[styles.value, !isAbove && styles.fill]}
      >
        {readText(value) || '—'}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingBottom: space.s },
  title: { marginBottom: space.xs },
  ruled: { borderTopWidth: 1, borderTopColor: colors.line },
  beside: { flexDirection: 'row', gap: space.l, paddingVertical: 10 },
  above: { gap: 2, paddingVertical: 10 },
  label: { lineHeight: 24 },
  value: { fontVariant: ['tabular-nums'], overflowWrap: 'anywhere' } as object,
  fill: { flex: 1 },
  pictures: { gap: space.s, paddingVertical: 10 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  photo: { width: 72, gap: 2 },
  thumbnail: { width: 72, height: 72, borderRadius: radius.s },
  labelled: { gap: space.s },
  document: { width: 140, height: 88, borderRadius: radius.s },
  note: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
