/*
 * Lays out an application as cards with rows of facts. `ApplicationSections` makes one card per
 * section and passes its entries to `Facts`, which turns each present entry into a `FactRow`.
 * `FactRow` chooses the layout by the property it finds: `value` leads to `TextFact`, `documents`
 * to large pictures and `photos` to thumbnails. `DividedRows` drops the empty entries before it
 * draws lines, so a fact that is left out leaves no stray line behind.
 */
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
  /** Shown above a document, but below a small photo. */
  label?: string;
}

/** One row of an application: a label with a text, or with uploaded photos. */
export type Fact =
  | {
      label: string;
      /**
       * Can be of any type, because `TextFact` turns it into text with `readText`. An empty result
       * is shown as a dash.
       */
      value: unknown;
      /** Whether to show the value in larger text, for example the name of the company. */
      isProminent?: boolean;
      /**
       * Colours the label as well as the value. Without it, or with 'text', the label stays in the
       * softer 'textSoft'.
       */
      color?: Color;
      /**
       * The number of lines after which the value is cut off. Without it, the value wraps in full.
       */
      lines?: number;
    }
  | { label: string; photos: Photo[]; note?: string; isUploaded?: boolean }
  /** Large photos of documents. If there are several, they stand side by side, each with its own label. */
  | { documents: Photo[]; note?: string; isUploaded?: boolean };

export interface Section {
  /**
   * Also serves as the React key of the card, so two sections of one application must not share a
   * title.
   */
  title: string;
  /** Entries that are false or undefined are left out. */
  facts: (Fact | false | undefined)[];
}

/** Shows a whole application, one card per section. */
export const ApplicationSections = ({ sections }: { sections: Section[] }) =>
  sections.map(({ title, facts }) => (
    <Card key={title} style={styles.card}>
      <AppText kind="title" accessibilityRole="header" style={styles.title}>
        {title}
      </AppText>
      <Facts facts={facts} />
    </Card>
  ));

/**
 * A missing fact yields false or undefined here instead of a row. `Children.toArray` then removes
 * these, so the index in `DividedRows` counts only real rows and the first visible one has no line
 * above it.
 */
export const Facts = ({ facts }: Pick<Section, 'facts'>) => (
  <DividedRows>{facts.map((fact, index) => fact && <FactRow key={index} fact={fact} />)}</DividedRows>
);

/** Draws a line between the rows, but none after the last row. */
const DividedRows = ({ children }: { children: React.ReactNode }) =>
  Children.toArray(children).map((row, index) => (
    <View key={index} style={index > 0 && styles.ruled}>
      {row}
    </View>
  ));

/**
 * Tests whether the property exists, not what it holds. A fact with `value: undefined` is
 * therefore still a text row, and shows a dash.
 */
function FactRow({ fact }: { fact: Fact }) {
  if ('value' in fact) return <TextFact {...fact} />;
  const photos = 'documents' in fact ? fact.documents : fact.photos;
  // With two or more documents there is no common heading, and each picture carries its own label
  // and the note. A single document is laid out like a row of photos, with label and note in the
  // heading.
  const hasSeveralDocuments = 'documents' in fact && photos.length > 1;
  // A single document lends its label to the heading. With several, the heading isn't drawn, so
  // this stays undefined and the labels come from the loop below.
  const label = 'documents' in fact ? (hasSeveralDocuments ? undefined : photos[0]?.label) : fact.label;
  return (
    <View style={styles.pictures}>
      {!hasSeveralDocuments && (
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
              {hasSeveralDocuments && (
                <AppText kind="small" color="textSoft">
                  {label}
                </AppText>
              )}
              <Picture uri={uri} label={label} style={styles.document} />
              {hasSeveralDocuments && fact.note && <Note {...fact} />}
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

/**
 * `isUploaded` affects only the look: a check mark and strong text in the success colour instead
 * of soft text. The note itself comes from the caller in both cases.
 */
const Note = ({ note, isUploaded }: { note?: string; isUploaded?: boolean }) => (
  <View style={styles.note}>
    {isUploaded && <Icon name="check" size={16} color="success" strokeWidth={2.5} />}
    <AppText kind="small" strong={isUploaded} color={isUploaded ? 'success' : 'textSoft'}>
      {note}
    </AppText>
  </View>
);

/** The longest label, in characters, that fits next to its value. A longer label is shown above the value. */
const MAX_LABEL_LENGTH = 8;
/**
 * Narrow screens give the label less room, so a label of 7 characters stands beside its value on a
 * normal screen but above it on a narrow one.
 */
const MAX_LABEL_LENGTH_NARROW = 6;
/**
 * Multiplied by the maximum length, this gives the label column a fixed width: 8 × 13 = 104, or 6
 * × 13 = 78 on narrow screens. Since the width doesn't depend on the label, the values of
 * neighbouring rows line up.
 */
const CHARACTER_WIDTH = 13;

function TextFact({ label, value, isProminent, color = 'text', lines }: Extract<Fact, { value: unknown }>) {
  const { isNarrow, isVeryNarrow } = useScreenSize();
  const maxLength = isNarrow ? MAX_LABEL_LENGTH_NARROW : MAX_LABEL_LENGTH;
  // On a very narrow screen even a short label goes above, so that the value gets the full width.
  const isLabelAbove = isVeryNarrow || label.length > maxLength;
  return (
    <View style={isLabelAbove ? styles.above : styles.beside}>
      <AppText
        kind="small"
        color={color === 'text' ? 'textSoft' : color}
        style={!isLabelAbove && [styles.label, { width: maxLength * CHARACTER_WIDTH }]}
      >
        {label}
      </AppText>
      <AppText
        selectable
        kind={isProminent ? 'title' : 'body'}
        color={color}
        numberOfLines={lines}
        style={[styles.value, !isLabelAbove && styles.fill]}
      >
        {readText(value) || '—'}
      </AppText>
    </View>
  );
}

/**
 * `photo` and `thumbnail` have the same width, so a caption wraps below its picture instead of
 * widening the column. `overflowWrap` lets a long value without spaces break anywhere rather than
 * run out of the card.
 */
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
