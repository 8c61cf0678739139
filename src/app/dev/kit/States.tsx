import { NO_ANSWER_MESSAGE } from '../../../api/core/ApiResult';
import { Drawing } from '../../../components/drawings/Drawing';
import { LanternHead } from '../../../components/drawings/Lantern';
import { scenes, type SceneName } from '../../../components/drawings/scenes';
import { LoadableText } from '../../../components/page/LoadableText';
import {
  EmptyCard,
  EmptyState,
  ErrorCard,
  ErrorState,
  Loading,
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
      <Piece name="PaleList" use="rows are on their way">
        <ListSkeleton />
      </Piece>
      <Piece name="PaleCards" use="cards are on their way">
        <CardsSkeleton />
      </Piece>
      <Piece name="PaleDetail" use="one object is on its way">
        <DetailSkeleton />
      </Piece>
      <Piece name="PaleArticle" use="a text is on its way">
        <ArticleSkeleton />
      </Piece>
      <Piece name="PaleParts" use="a page of another kind, each part as high as it will be">
        <BlocksSkeleton heights={[120, 64, 52]} />
      </Piece>
      <Piece name="PaleFigure" use="one figure among words that are there; Money coming draws it">
        <NumberSkeleton size="l" color="text" />
      </Piece>
      <Piece name="Told" use="a name or a code that the platform tells; pale until it has" not="a sum: Money coming">
        <LoadableText kind="heading">{undefined}</LoadableText>
        <LoadableText kind="heading">老黔贵酸汤鱼馆</LoadableText>
      </Piece>
      <Piece name="Loading" use="nobody knows the shape of what comes" not="where a pale shape fits">
        <Loading />
      </Piece>
    </Column>
    <Column title="Nothing to show" ground="background">
      <Piece name="Empty" use="the answer says that there is nothing" not="when no answer came">
        <EmptyState title="暂无订单" action={{ label: '去逛逛', onPress: nothing }} />
      </Piece>
      <Piece name="SignedOut" use="a page that only people who are signed in can see">
        <SignedOutState />
      </Piece>
      <Piece name="EmptyCard, FailedCard" use="a part of a page whose other parts are there">
        <EmptyCard icon="xtuikuanshouhou" title="暂无交易记录" />
        <ErrorCard onRetry={nothing} />
      </Piece>
    </Column>
    <Column title="It did not come">
      <Piece name="Failed" use="the whole page is missing" not="when there is older content: keep it">
        <ErrorState message="网络请求失败，请稍后重试" onRetry={nothing} />
        <ErrorState message={NO_ANSWER_MESSAGE} onRetry={nothing} />
      </Piece>
    </Column>
    <Column title="Drawings">
      <Piece name="Drawing" use="results, states, help and invitations, once on a screen" not="beside a form">
        <Samples>
          {(Object.keys(scenes) as SceneName[]).map((scene) => (
            <State key={scene} name={scene}>
              <Drawing scene={scene} width={160} />
            </State>
          ))}
        </Samples>
      </Piece>
      <Piece name="LanternHead" use="seats in a group">
        <Samples>
          <LanternHead size={56} />
          <LanternHead size={56} mood="small" />
          <LanternHead size={56} lit={false} mood="sleep" />
        </Samples>
      </Piece>
    </Column>
  </Part>
);
