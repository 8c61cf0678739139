import type { AuthorProfile, AuthorRelationItem } from '../../../src/api/base/videoAuthors';
import type { FeedEntry, VideoDetail, VideoItem } from '../../../src/api/base/videos';
import { Chat } from '../../chat/Chat';
import { notify } from '../../chat/notices';
import { localTime } from '../../core/localTime';
import type { Person } from '../../core/people';
import { signedIn, type Call, type Platform } from '../../core/Platform';
import { done, notFound, ok, page, refuse } from '../../core/replies';
import { countText, Films, type Film } from '../Films';

const PATH = '/api/public/videos';
const WEEK = 7 * 86_400_000;

const ORDERS: Record<string, (film: Film) => number> = {
  latest: ({ at }) => Number(at),
  hot: ({ views, likes }) => views + 20 * likes,
  views: ({ views }) => views,
  likes: ({ likes }) => likes,
};

/** Short videos and the people who film them. Guests may watch. */
export function videos(platform: Platform): void {
  const { people } = platform;
  const films = platform.of(Films);
  const chat = platform.of(Chat);

  // The feed moves while people page through it: one video comes twice.
  platform.on<'getVideoFeed'>(`GET ${PATH}/feed`, ({ query, person }) => {
    const shown = films.published().filter(({ isInFeed }) => isInFeed);
    const moved = [...shown.slice(0, 22), ...shown.slice(4, 5), ...shown.slice(22)];
    return ok(page(moved, query).list.map((film) => asItem(film, person)));
  });

  platform.on<'getMyVideos'>(
    `GET ${PATH}/my`,
    signedIn(({ person, query }) => {
      const fitting = films.by(person).filter(({ status }) => !query.status || String(status) === query.status);
      const rows = fitting.map((film) => ({
        ...asItem(film, person),
        status: film.status,
        audit_reject_reason: film.reason,
      }));
      return ok(page(rows, query));
    }),
  );

  platform.on<'submitVideo'>(
    `POST ${PATH}/submit`,
    signedIn(({ person, body }) => {
      if (!body.video_url) return refuse('请先上传视频');
      // A browser may repeat by itself what a broken connection has taken.
      if (films.by(person).some(({ videoUrl }) => videoUrl === body.video_url)) return refuse('该视频已提交');
      const { video_url, cover_url = '', title = '', duration_seconds = 0 } = body;
      films.add({ author: person, title, videoUrl: video_url, cover: cover_url, seconds: duration_seconds });
      return done('发布成功，审核通过后大家就能看到');
    }),
  );

  authors(platform);

  platform.on<'getVideoDetail'>(`GET ${PATH}/:id`, ({ params, person }) => {
    const film = films.find(params.id!);
    if (!film || (film.status !== 1 && film.author !== person)) return notFound('视频不存在或已下架');
    const item = asItem(film, person);
    return ok<VideoDetail, object>({ ...item, author_name: item.author, author_avatar: item.avatar });
  });

  const onFilm =
    <Result>(work: (film: Film, call: Call) => Result) =>
    (call: Call) => {
      const film = films.find(call.params.id!);
      return film ? work(film, call) : notFound('视频不存在或已下架');
    };
  platform.on<'likeVideo'>(
    `POST ${PATH}/:id/like`,
    signedIn((call) =>
      onFilm((film) => {
        const wanted = call.body?.action !== 'unlike';
        if (wanted !== film.likedBy.has(call.person)) film.likes += wanted ? 1 : -1;
        film.likedBy[wanted ? 'add' : 'delete'](call.person);
        return ok({ likes: countText(film.likes), is_liked: wanted });
      })(call),
    ),
  );
  platform.on<'reportVideoView'>(
    `POST ${PATH}/:id/view`,
    onFilm((film) => ok({ views: countText((film.views += 1)) })),
  );
  platform.on<'shareVideo'>(
    `POST ${PATH}/:id/share`,
    onFilm((film) => {
      film.shares += 1;
      return ok(null);
    }),
  );

  // For those who look after the feed. The app opens that page to whoever a notice leads there.
  const onBusinessSide = <Result>(work: (call: Call) => Result) =>
    signedIn((call) => (call.person.isMerchant || call.person.isAgent ? work(call) : refuse('没有权限')));
  platform.on<'getVideosList'>(
    'GET /api/videos',
    onBusinessSide(({ query }) => {
      const fitting = films.all.filter(({ status }) => !query.status || String(status) === query.status);
      return ok(page(fitting.toReversed().map(asEntry), query));
    }),
  );
  platform.on<'createVideo'>(
    'POST /api/videos',
    onBusinessSide(({ body }) => {
      const author = people.withUuid(body.publisher_user_uuid);
      if (!author) return refuse('发布者不存在');
      const { title, video_url, cover_url = '', duration_seconds } = body;
      films.add({ author, title, videoUrl: video_url, cover: cover_url, seconds: duration_seconds ?? 0, status: 1 });
      return done('已添加到视频流');
    }),
  );

  const review = (reason?: string) => () => {
    const film = films.all.findLast(({ status }) => status === 0);
    if (!film) return;
    Object.assign(film, { status: reason ? 2 : 1, reason });
    notify(chat, {
      from: 'vaxo_services',
      to: film.author.profile.uuid,
      title: reason ? '视频未通过审核' : '视频已通过审核',
      content: reason ?? film.title,
      about: { type: 'video_audit' },
    });
  };
  platform.event('视频', '最新发布的视频通过审核', review());
  platform.event('视频', '最新发布的视频被拒绝', review('画面含有其他平台的水印，请去除后重新提交'));
}

function authors(platform: Platform): void {
  const { people } = platform;
  const films = platform.of(Films);
  const chat = platform.of(Chat);
  const author =
    <Result>(work: (author: Person, call: Call) => Result) =>
    (call: Call) => {
      const found = people.withUuid(call.params.uuid!);
      return found ? work(found, call) : notFound('作者不存在');
    };
  const path = `${PATH}/authors/:uuid`;

  platform.on<'getVideoAuthorProfile'>(
    `GET ${path}/profile`,
    author((found, { person }) => {
      const own = films.by(found).filter(({ status }) => status === 1);
      const { uuid, nickname = '', avatar, bio, gender, birthday } = found.profile;
      const followers = films.followersOf(found);
      return ok<AuthorProfile, object>({
        author_uuid: uuid,
        nickname,
        avatar,
        bio,
        gender,
        birthday,
        joined_at: localTime(found.joinedAt),
        videos_count: own.length,
        followers_count: followers.length,
        following_count: films.followedBy(found).length,
        recent_videos_7d: own.filter(({ at }) => Date.now() - Number(at) < WEEK).length,
        recent_followers_7d: Math.ceil(followers.length / 9),
        is_following: person !== undefined && followers.includes(person),
      });
    }),
  );

  // These rows are for cards; what to play stands in the detail.
  platform.on<'getVideoAuthorVideos'>(
    `GET ${path}/videos`,
    author((found, { person, query }) => {
      const weigh = ORDERS[query.sort ?? 'latest'] ?? ORDERS.latest!;
      const own = films.by(found).filter(({ status }) => status === 1);
      const sorted = own.toSorted((a, b) => weigh(b) - weigh(a));
      return ok(page(sorted, query).list.map((film) => ({ ...asItem(film, person), video_url: undefined })));
    }),
  );

  platform.on<'followVideoAuthor'>(
    `POST ${path}/follow`,
    signedIn((call) =>
      author((found) => {
        const { person, body } = call;
        if (found === person) return refuse('不能关注自己');
        const wanted = body.action === 'follow';
        films.follow(person, found, wanted);
        if (wanted)
          notify(chat, {
            from: 'vaxo_services',
            to: found.profile.uuid,
            title: `${person.profile.nickname} 关注了你`,
            about: { type: 'video_follow', follower_uuid: person.profile.uuid },
          });
        return ok({ is_following: wanted, followers_count: films.followersOf(found).length });
      })(call),
    ),
  );

  const relations = (list: (found: Person) => Person[]) =>
    author((found, { person, query }) => {
      const named = list(found).filter(({ profile }) => profile.nickname?.includes(query.keyword ?? ''));
      return ok(
        page(named, query).list.map((each): AuthorRelationItem => {
          const isFollowing = person !== undefined && films.followedBy(person).includes(each);
          const isFollowingMe = person !== undefined && films.followedBy(each).includes(person);
          return {
            user_uuid: each.profile.uuid,
            nickname: each.profile.nickname ?? '',
            avatar: each.profile.avatar,
            is_following: isFollowing,
            is_following_me: isFollowingMe,
            is_mutual_follow: isFollowing && isFollowingMe,
          };
        }),
      );
    });
  platform.on<'getVideoAuthorFollowers'>(`GET ${path}/followers`, relations(films.followersOf));
  platform.on<'getVideoAuthorFollowing'>(`GET ${path}/following`, relations(films.followedBy));
}

const asItem = (
  { id, author, title, cover, seconds, views, likes, videoUrl, likedBy }: Film,
  viewer?: Person,
): VideoItem => ({
  id,
  author_uuid: author.profile.uuid,
  title,
  cover,
  author: author.profile.nickname,
  avatar: author.profile.avatar,
  duration: `${Math.floor(seconds / 60)}:${String(Math.round(seconds) % 60).padStart(2, '0')}`,
  views: countText(views),
  likes: countText(likes),
  comments: '0',
  video_url: videoUrl,
  is_liked: viewer !== undefined && likedBy.has(viewer),
});

const asEntry = ({ id, author, title, status, views, likes, shares }: Film): FeedEntry => ({
  id,
  uuid: id,
  title,
  status,
  publisher_user_uuid: author.profile.uuid,
  publisher_nickname: author.profile.nickname,
  view_count: views,
  like_count: likes,
  share_count: shares,
});
