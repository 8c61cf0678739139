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
import { Column, Part, Piece, Samples, State } from './Piece';

const nothing = () => {};

export const States = () => (
  <Part>
    <Column title="Before it is there" ground="background">
      <Piece name="ListSkeleton" use="rows are on their way">
        <ListSkeleton />
      </Piece>
      <Piece name="CardsSkeleton" use="cards are on their way">
        <CardsSkeleton />
      </Piece>
      <Piece name="DetailSkeleton" use="one object is on its way">
        <DetailSkeleton />
      </Piece>
      <Piece name="ArticleSkeleton" use="a text is on its way">
        <ArticleSkeleton />
      </Piece>
      <Piece name="BlocksSkeleton" use="a page of another kind, each part as high as it will be">
        <BlocksSkeleton heights={[120, 64, 52]} />
      </Piece>
      <Piece name="NumberSkeleton" use="one figure among words that are there; Amount isLoading draws it">
        <NumberSkeleton size="l" color="text" />
      </Piece>
      <Piece
        name="LoadableText"
        use="a name or a code that the platform tells; pale until it has"
        not="a sum: Amount isLoading"
      >
        <LoadableText kind="heading">{undefined}</LoadableText>
        <LoadableText kind="heading">老黔贵酸汤鱼馆</LoadableText>
      </Piece>
      <Piece name="LoadingState" use="nobody knows the shape of what comes" not="where a pale shape fits">
        <LoadingState />
      </Piece>
    </Column>
    <Column title="Nothing to show" ground="background">
      <Piece name="EmptyState" use="the answer says that there is nothing" not="when no answer came">
        <EmptyState title="暂无订单" action={{ label: '去逛逛', onPress: nothing }} />
      </Piece>
      <Piece name="SignedOutState" use="a page that only people who are signed in can see">
        <SignedOutState />
      </Piece>
      <Piece name="EmptyCard, ErrorCard" use="a part of a page whose other parts are there">
        <EmptyCard icon="xtuikuanshouhou" title="暂无交易记录" />
        <ErrorCard onRetry={nothing} />
      </Piece>
    </Column>
    <Column title="It did not come">
      <Piece name="ErrorState" use="the whole page is missing" not="when there is older content: keep it">
        <ErrorState message="网络请求失败，请稍后重试" onRetry={nothing} />
        <ErrorState message={NO_ANSWER_MESSAGE} onRetry={nothing} />
      </Piece>
    </Column>
    <Column title="Drawings">
      <Piece name="Illustration" use="results, states, help and invitations, once on a screen" not="beside a form">
        <Samples>
          {(Object.keys(illustrations) as IllustrationName[]).map((scene) => (
            <State key={scene} name={scene}>
              <Illustration name={scene} width={160} />
            </State>
          ))}
        </Samples>
      </Piece>
      <Piece name="LanternIcon" use="seats in a group">
        <Samples>
          <LanternIcon size={56} />
          <LanternIcon size={56} mood="small" />
          <LanternIcon size={56} lit={false} mood="sleep" />
        </Samples>
      </Piece>
    </Column>
  </Part>
);
