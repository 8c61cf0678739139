/*
 * Renders a catalogue of what a page shows when it has no content to display: skeletons while
 * loading, empty and signed-out states, and errors, followed by the drawings. Everything is
 * static, with no state and no requests made here, so each sample stays in its condition for as
 * long as the page is open. The notes beside the samples tell apart states that are easily
 * confused, such as an empty answer and no answer.
 */
import { NO_ANSWER_MESSAGE } from '../../../api/core/ApiResult';
import { Illustration } from '../../../components/drawings/Illustration';
import { illustrations, type IllustrationName } from '../../../components/drawings/illustrations';
import { LanternIcon } from '../../../components/drawings/Lantern';
import { LoadableText } from '../../../components/page/LoadableText';
import {
  EmptyCard,
  EmptyState,
  ErrorCard,
  ErrorState,
  LoadingState,
  SignedOutState,
} from '../../../components/page/PageState';
import {
  ArticleSkeleton,
  BlocksSkeleton,
  CardsSkeleton,
  DetailSkeleton,
  ListSkeleton,
  NumberSkeleton,
} from '../../../components/page/Skeleton';
import { KitColumn, KitColumns, KitEntry, LabelledSample, SampleRow } from './kitLayout';

/**
 * Fills the action and retry props of the samples, so pressing those buttons changes nothing and
 * the error samples remain visible.
 */
const noop = () => {};

/**
 * `LoadableText` appears twice to show both of its conditions: an `undefined` child stands for
 * text that hasn't arrived, a string for loaded text. `BlocksSkeleton` takes one height per block,
 * here three. `ErrorState` is shown with a literal message and with the shared
 * `NO_ANSWER_MESSAGE`, so the second sample follows any change to that constant. The drawings are
 * listed from the keys of `illustrations`, so a new one appears without an edit here; the cast is
 * needed because `Object.keys` returns plain strings, while `Illustration` is given an
 * `IllustrationName`.
 */
export const States = () => (
  <KitColumns>
    <KitColumn title="While loading" background="background">
      <KitEntry name="ListSkeleton" use="while the rows of a list are loading">
        <ListSkeleton />
      </KitEntry>
      <KitEntry name="CardsSkeleton" use="while cards are loading">
        <CardsSkeleton />
      </KitEntry>
      <KitEntry name="DetailSkeleton" use="while the details of one thing are loading">
        <DetailSkeleton />
      </KitEntry>
      <KitEntry name="ArticleSkeleton" use="while a long text is loading">
        <ArticleSkeleton />
      </KitEntry>
      <KitEntry name="BlocksSkeleton" use="while any other page is loading; set the height of each part">
        <BlocksSkeleton heights={[120, 64, 52]} />
      </KitEntry>
      <KitEntry
        name="NumberSkeleton"
        use="a number that is loading within a visible text; Amount isLoading shows this skeleton"
      >
        <NumberSkeleton size="l" color="text" />
      </KitEntry>
      <KitEntry
        name="LoadableText"
        use="a name or a code from the server; shows a skeleton until the text has loaded"
        not="for an amount: Amount isLoading"
      >
        <LoadableText kind="heading">{undefined}</LoadableText>
        <LoadableText kind="heading">老黔贵酸汤鱼馆</LoadableText>
      </KitEntry>
      <KitEntry
        name="LoadingState"
        use="while content of an unknown layout is loading"
        not="if one of the skeletons fits"
      >
        <LoadingState />
      </KitEntry>
    </KitColumn>
    <KitColumn title="Nothing to show" background="background">
      <KitEntry name="EmptyState" use="the server has responded that there is nothing" not="if no response has arrived">
        <EmptyState title="暂无订单" action={{ label: '去逛逛', onPress: noop }} />
      </KitEntry>
      <KitEntry name="SignedOutState" use="a page that only signed-in users can see">
        <SignedOutState />
      </KitEntry>
      <KitEntry name="EmptyCard, ErrorCard" use="one part of a page is empty or has failed to load">
        <EmptyCard icon="xtuikuanshouhou" title="暂无交易记录" />
        <ErrorCard onRetry={noop} />
      </KitEntry>
    </KitColumn>
    <KitColumn title="Errors">
      <KitEntry
        name="ErrorState"
        use="the whole page has failed to load"
        not="if older content is available: keep showing it"
      >
        <ErrorState message="网络请求失败，请稍后重试" onRetry={noop} />
        <ErrorState message={NO_ANSWER_MESSAGE} onRetry={noop} />
      </KitEntry>
    </KitColumn>
    <KitColumn title="Drawings">
      <KitEntry
        name="Illustration"
        use="results, states, help and invitations; only once on a screen"
        not="beside a form"
      >
        <SampleRow>
          {(Object.keys(illustrations) as IllustrationName[]).map((scene) => (
            <LabelledSample key={scene} name={scene}>
              <Illustration name={scene} width={160} />
            </LabelledSample>
          ))}
        </SampleRow>
      </KitEntry>
      <KitEntry name="LanternIcon" use="the places in a group purchase">
        <SampleRow>
          <LanternIcon size={56} />
          <LanternIcon size={56} mood="small" />
          <LanternIcon size={56} lit={false} mood="sleep" />
        </SampleRow>
      </KitEntry>
    </KitColumn>
  </KitColumns>
);
