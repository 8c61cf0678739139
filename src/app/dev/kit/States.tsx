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

const noop = () => {};

export const States = () => (
  <KitColumns>
    <KitColumn title="Before it is there" background="background">
      <KitEntry name="ListSkeleton" use="rows are on their way">
        <ListSkeleton />
      </KitEntry>
      <KitEntry name="CardsSkeleton" use="cards are on their way">
        <CardsSkeleton />
      </KitEntry>
      <KitEntry name="DetailSkeleton" use="one object is on its way">
        <DetailSkeleton />
      </KitEntry>
      <KitEntry name="ArticleSkeleton" use="a text is on its way">
        <ArticleSkeleton />
      </KitEntry>
      <KitEntry name="BlocksSkeleton" use="a page of another kind, each part as high as it will be">
        <BlocksSkeleton heights={[120, 64, 52]} />
      </KitEntry>
      <KitEntry name="NumberSkeleton" use="one figure among words that are there; Amount isLoading draws it">
        <NumberSkeleton size="l" color="text" />
      </KitEntry>
      <KitEntry
        name="LoadableText"
        use="a name or a code that the platform tells; pale until it has"
        not="a sum: Amount isLoading"
      >
        <LoadableText kind="heading">{undefined}</LoadableText>
        <LoadableText kind="heading">老黔贵酸汤鱼馆</LoadableText>
      </KitEntry>
      <KitEntry name="LoadingState" use="nobody knows the shape of what comes" not="where a pale shape fits">
        <LoadingState />
      </KitEntry>
    </KitColumn>
    <KitColumn title="Nothing to show" background="background">
      <KitEntry name="EmptyState" use="the answer says that there is nothing" not="when no answer came">
        <EmptyState title="暂无订单" action={{ label: '去逛逛', onPress: noop }} />
      </KitEntry>
      <KitEntry name="SignedOutState" use="a page that only people who are signed in can see">
        <SignedOutState />
      </KitEntry>
      <KitEntry name="EmptyCard, ErrorCard" use="a part of a page whose other parts are there">
        <EmptyCard icon="xtuikuanshouhou" title="暂无交易记录" />
        <ErrorCard onRetry={noop} />
      </KitEntry>
    </KitColumn>
    <KitColumn title="It did not come">
      <KitEntry name="ErrorState" use="the whole page is missing" not="when there is older content: keep it">
        <ErrorState message="网络请求失败，请稍后重试" onRetry={noop} />
        <ErrorState message={NO_ANSWER_MESSAGE} onRetry={noop} />
      </KitEntry>
    </KitColumn>
    <KitColumn title="Drawings">
      <KitEntry name="Illustration" use="results, states, help and invitations, once on a screen" not="beside a form">
        <SampleRow>
          {(Object.keys(illustrations) as IllustrationName[]).map((scene) => (
            <LabelledSample key={scene} name={scene}>
              <Illustration name={scene} width={160} />
            </LabelledSample>
          ))}
        </SampleRow>
      </KitEntry>
      <KitEntry name="LanternIcon" use="seats in a group">
        <SampleRow>
          <LanternIcon size={56} />
          <LanternIcon size={56} mood="small" />
          <LanternIcon size={56} lit={false} mood="sleep" />
        </SampleRow>
      </KitEntry>
    </KitColumn>
  </KitColumns>
);
