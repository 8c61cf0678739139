/*
 * Answers requests for watching, posting, liking and managing short videos, and for the pages of
 * their authors. The handlers read and change one shared `PostedVideos`, and `asItem` and
 * `asEntry` shape its records for the replies. A video that a user submits waits with status 0
 * until a review event publishes or rejects it and sends the author a notice through the chat.
 * Handlers for one video or author are wrapped so that an unknown id gets a "not found" reply
 * before their own work starts.
 */
import type { AuthorProfile, AuthorRelationItem } from '../../../src/api/base/videoAuthors';
import type { FeedEntry, VideoDetail, VideoItem } from '../../../src/api/base/videos';
import { Chat } from '../../chat/Chat';
import { sendNotice } from '../../chat/notices';
import { formatDateTime } from '../../core/dates';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../../core/LocalServer';
import { notFound, ok, okWithMessage, paginate, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { formatShortCount, PostedVideos, type PostedVideo } from '../PostedVideos';

const PATH = '/api/public/videos';
const WEEK = 7 * 86_400_000;

/**
 * Keyed by the `sort` parameter; higher values come first. For `hot`, a like weighs as much as 20
 * views: 1000 views with 50 likes make 2000 and beat 1500 views without likes.
 */
const SORT_VALUES: Record<string, (video: PostedVideo) => number> = {
  latest: ({ at }) => Number(at),
  hot: ({ views, likes }) => views + 20 * likes,
  views: ({ views }) => views,
  likes: ({ likes }) => likes,
};

/** Adds the endpoints for short videos: the feed, likes, posting and reviews. Watching requires no sign-in. */
export function addVideoEndpoints(server: LocalServer): void {
  const { users } = server;
  const postedVideos = server.getState(PostedVideos);
  const chat = server.getState(Chat);

  // One video appears twice, as happens when the real feed changes while the user scrolls.
  server.addEndpoint<'getVideoFeed'>(`GET ${PATH}/feed`, ({ query, user }) => {
    const shown = postedVideos.findPublished().filter(({ isInFeed }) => isInFeed);
    // Repeats the fifth video after the 22nd, so the same id turns up again as entry 23. A feed of
    // fewer than five videos has no repeat.
    const moved = [...shown.slice(0, 22), ...shown.slice(4, 5), ...shown.slice(22)];
    return ok(paginate(moved, query).list.map((video) => asItem(video, user)));
  });

  server.addEndpoint<'getMyVideos'>(
    `GET ${PATH}/my`,
    requireSignIn(({ user, query }) => {
      // The author sees their videos in every status. The comparison is between texts, so the
      // filter "0" works too: as a non-empty string it counts as given.
      const matching = postedVideos
        .findByAuthor(user)
        .filter(({ status }) => !query.status || String(status) === query.status);
      const rows = matching.map((video) => ({
        ...asItem(video, user),
        status: video.status,
        audit_reject_reason: video.reason,
      }));
      return ok(paginate(rows, query));
    }),
  );

  server.addEndpoint<'submitVideo'>(
    `POST ${PATH}/submit`,
    requireSignIn(({ user, body }) => {
      if (!body.video_url) return refuse('请先上传视频');
      // After a lost connection, the browser may repeat the request by itself. Don't post the video twice.
      if (postedVideos.findByAuthor(user).some(({ videoUrl }) => videoUrl === body.video_url))
        return refuse('该视频已提交');
      const { video_url, cover_url = '', title = '', duration_seconds = 0 } = body;
      // No status is passed, so `add` sets 0 and the video stays out of the feed until it is
      // reviewed.
      postedVideos.add({ author: user, title, videoUrl: video_url, cover: cover_url, seconds: duration_seconds });
      return okWithMessage('发布成功，审核通过后大家就能看到');
    }),
  );

  addAuthorEndpoints(server);

  server.addEndpoint<'getVideoDetail'>(`GET ${PATH}/:id`, ({ params, user }) => {
    const video = postedVideos.find(params.id!);
    // Authors can open their own videos before publication or after a rejection. Anybody else gets
    // the same reply as for an id that doesn't exist.
    if (!video || (video.status !== 1 && video.author !== user)) return notFound('视频不存在或已下架');
    const item = asItem(video, user);
    return ok<VideoDetail, object>({ ...item, author_name: item.author, author_avatar: item.avatar });
  });

  // Looks up the video from the `:id` in the path and passes it to `work` with the request. It can
  // be used alone, for endpoints open to everybody, or inside `requireSignIn`.
  const withVideo =
    <Result>(work: (video: PostedVideo, request: RoutedRequest) => Result) =>
    (request: RoutedRequest) => {
      const video = postedVideos.find(request.params.id!);
      return video ? work(video, request) : notFound('视频不存在或已下架');
    };
  server.addEndpoint<'likeVideo'>(
    `POST ${PATH}/:id/like`,
    requireSignIn((request) =>
      withVideo((video) => {
        // Anything except "unlike" counts as a like, even a request without a body.
        const wanted = request.body?.action !== 'unlike';
        // The counter moves only if this user's state changes, so a repeated like doesn't count
        // twice. It can't be replaced by the size of `likedBy`, because videos can start with
        // likes that belong to no listed user.
        if (wanted !== video.likedBy.has(request.user)) video.likes += wanted ? 1 : -1;
        video.likedBy[wanted ? 'add' : 'delete'](request.user);
        return ok({ likes: formatShortCount(video.likes), is_liked: wanted });
      })(request),
    ),
  );
  // Each report adds a view, also from the same viewer, and the reply already includes it.
  server.addEndpoint<'reportVideoView'>(
    `POST ${PATH}/:id/view`,
    withVideo((video) => ok({ views: formatShortCount((video.views += 1)) })),
  );
  server.addEndpoint<'shareVideo'>(
    `POST ${PATH}/:id/share`,
    withVideo((video) => {
      video.shares += 1;
      return ok(null);
    }),
  );

  // Only merchants and agents can manage the feed. Refuse other users here, because a notice can lead them to this
  // page.
  const requireBusinessUser = <Result>(work: (request: RoutedRequest) => Result) =>
    requireSignIn((request) => (request.user.isMerchant || request.user.isAgent ? work(request) : refuse('没有权限')));
  server.addEndpoint<'getVideosList'>(
    'GET /api/videos',
    requireBusinessUser(({ query }) => {
      // Unlike the feed, this covers videos of every status and those shown only on an author's
      // page. Reversing the list puts the last added first.
      const matching = postedVideos.all.filter(({ status }) => !query.status || String(status) === query.status);
      return ok(paginate(matching.toReversed().map(asEntry), query));
    }),
  );
  server.addEndpoint<'createVideo'>(
    'POST /api/videos',
    requireBusinessUser(({ body }) => {
      const author = users.findByUuid(body.publisher_user_uuid);
      if (!author) return refuse('发布者不存在');
      const { title, video_url, cover_url = '', duration_seconds } = body;
      // Status 1 publishes the video at once, without a review, under the chosen publisher and not
      // the user who sends the request.
      postedVideos.add({
        author,
        title,
        videoUrl: video_url,
        cover: cover_url,
        seconds: duration_seconds ?? 0,
        status: 1,
      });
      return okWithMessage('已添加到视频流');
    }),
  );

  // Returns the function that the event runs later. With a reason it rejects the video, without
  // one it approves it.
  const review = (reason?: string) => () => {
    // Picks the last added video that still waits, so triggering the event repeatedly works
    // backwards through the queue. With none waiting, nothing happens.
    const video = postedVideos.all.findLast(({ status }) => status === 0);
    if (!video) return;
    Object.assign(video, { status: reason ? 2 : 1, reason });
    sendNotice(chat, {
      from: 'vaxo_services',
      to: video.author.profile.uuid,
      title: reason ? '视频未通过审核' : '视频已通过审核',
      content: reason ?? video.title,
      about: { type: 'video_audit' },
    });
  };
  server.addEvent('视频', '最新发布的视频通过审核', review());
  server.addEvent('视频', '最新发布的视频被拒绝', review('画面含有其他平台的水印，请去除后重新提交'));
}

function addAuthorEndpoints(server: LocalServer): void {
  const { users } = server;
  const postedVideos = server.getState(PostedVideos);
  const chat = server.getState(Chat);
  // The counterpart of `withVideo` for paths with an author's `:uuid`.
  const withAuthor =
    <Result>(work: (author: User, request: RoutedRequest) => Result) =>
    (request: RoutedRequest) => {
      const found = users.findByUuid(request.params.uuid!);
      return found ? work(found, request) : notFound('作者不存在');
    };
  const path = `${PATH}/authors/:uuid`;

  server.addEndpoint<'getVideoAuthorProfile'>(
    `GET ${path}/profile`,
    withAuthor((found, { user }) => {
      // Waiting and rejected videos must not show up in the public counts.
      const own = postedVideos.findByAuthor(found).filter(({ status }) => status === 1);
      const { uuid, nickname = '', avatar, bio, gender, birthday } = found.profile;
      // Follows are stored without a date, so the recent followers below are a ninth of all,
      // rounded up: 45 followers give 5, and a single one gives 1.
      const followers = postedVideos.getFollowers(found);
      return ok<AuthorProfile, object>({
        author_uuid: uuid,
        nickname,
        avatar,
        bio,
        gender,
        birthday,
        joined_at: formatDateTime(found.joinedAt),
        videos_count: own.length,
        followers_count: followers.length,
        following_count: postedVideos.getFollowed(found).length,
        recent_videos_7d: own.filter(({ at }) => Date.now() - Number(at) < WEEK).length,
        recent_followers_7d: Math.ceil(followers.length / 9),
        is_following: user !== undefined && followers.includes(user),
      });
    }),
  );

  // The list has no `video_url`: to play a video, the app must load its details.
  server.addEndpoint<'getVideoAuthorVideos'>(
    `GET ${path}/videos`,
    withAuthor((found, { user, query }) => {
      // An unknown sort value falls back to the latest first.
      const getSortValue = SORT_VALUES[query.sort ?? 'latest'] ?? SORT_VALUES.latest!;
      const own = postedVideos.findByAuthor(found).filter(({ status }) => status === 1);
      // Sorting is stable and `findByAuthor` returns the newest first, so videos with equal values
      // stay in that order.
      const sorted = own.toSorted((a, b) => getSortValue(b) - getSortValue(a));
      return ok(paginate(sorted, query).list.map((video) => ({ ...asItem(video, user), video_url: undefined })));
    }),
  );

  server.addEndpoint<'followVideoAuthor'>(
    `POST ${path}/follow`,
    requireSignIn((request) =>
      withAuthor((found) => {
        const { user, body } = request;
        if (found === user) return refuse('不能关注自己');
        // Only "follow" follows; any other action unfollows. This is the reverse of likes, where
        // the default is to like.
        const wanted = body.action === 'follow';
        // Following an author again moves them to the front of the user's list without a
        // duplicate, but sends another notice.
        postedVideos.setFollowing(user, found, wanted);
        if (wanted)
          sendNotice(chat, {
            from: 'vaxo_services',
            to: found.profile.uuid,
            title: `${user.profile.nickname} 关注了你`,
            about: { type: 'video_follow', follower_uuid: user.profile.uuid },
          });
        // Counted after the change, so the app can show the number as it is.
        return ok({ is_following: wanted, followers_count: postedVideos.getFollowers(found).length });
      })(request),
    ),
  );

  // Builds the handler for both lists of people; `list` decides whether it shows the author's
  // followers or those the author follows.
  const relations = (list: (found: User) => User[]) =>
    withAuthor((found, { user, query }) => {
      // Users without a nickname are left out, even if no keyword is given. Filtering comes before
      // paging so that pages are cut from the matches only.
      const named = list(found).filter(({ profile }) => profile.nickname?.includes(query.keyword ?? ''));
      return ok(
        paginate(named, query).list.map((each): AuthorRelationItem => {
          // Both flags describe the relation to the viewer, not to the author whose list this is.
          // They are false for somebody who isn't signed in.
          const isFollowing = user !== undefined && postedVideos.getFollowed(user).includes(each);
          const isFollowingMe = user !== undefined && postedVideos.getFollowed(each).includes(user);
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
  // `getFollowers` and `getFollowed` are arrow functions, so they keep their `this` when passed on
  // like this.
  server.addEndpoint<'getVideoAuthorFollowers'>(`GET ${path}/followers`, relations(postedVideos.getFollowers));
  server.addEndpoint<'getVideoAuthorFollowing'>(`GET ${path}/following`, relations(postedVideos.getFollowed));
}

/**
 * Counts become short texts here and the length becomes minutes and seconds: 4 gives "0:04" and 75
 * gives "1:15". Without a viewer, `is_liked` is false.
 */
const asItem = (
  { id, author, title, cover, seconds, views, likes, videoUrl, likedBy }: PostedVideo,
  viewer?: User,
): VideoItem => ({
  id,
  author_uuid: author.profile.uuid,
  title,
  cover,
  author: author.profile.nickname,
  avatar: author.profile.avatar,
  duration: `${Math.floor(seconds / 60)}:${String(Math.round(seconds) % 60).padStart(2, '0')}`,
  views: formatShortCount(views),
  likes: formatShortCount(likes),
  comments: '0',
  video_url: videoUrl,
  is_liked: viewer !== undefined && likedBy.has(viewer),
});

/**
 * The managing page gets counts as plain numbers, and the video's id under both `id` and `uuid`.
 */
const asEntry = ({ id, author, title, status, views, likes, shares }: PostedVideo): FeedEntry => ({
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
