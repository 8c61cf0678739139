import type { LocalServer } from '../core/LocalServer';
import { notFound, textReply, type Reply } from '../core/replies';
import { drawBankCard } from './bankCard';
import { banners, drawBanner } from './banner';
import { documentDrawings } from './documents';
import { drawSubject } from './draw';
import { drawPortrait } from './portraits';
import { drawSamplePicture } from './samples';
import { drawCounter, drawInterior, drawStorefront } from './shopPhotos';

const drawFunctions: Record<string, (name: string) => string | undefined> = {
  people: (name) => drawPortrait(name),
  male: (name) => drawPortrait(name, 'male'),
  female: (name) => drawPortrait(name, 'female'),
  storefront: drawStorefront,
  interior: drawInterior,
  counter: drawCounter,
  documents: (name) => documentDrawings[name],
  bankCard: drawBankCard,
  banner: (name) => banners[name] && drawBanner(banners[name]),
};

/** Adds all pictures of the demo data. The server draws each one when the app requests it. */
export function addEndpoints(server: LocalServer): void {
  server.addRoute('GET /pictures/:kind/:name.svg', ({ params: { kind = '', name = '' } }) =>
    pictureReply(drawFunctions[kind] ? drawFunctions[kind](name) : drawSubject(kind, name)),
  );

  // Pictures for the app's sample data, and for shops without a picture. Unknown numbers show a shop front without a
  // name.
  server.addRoute('GET /game-avatar/:number.jpeg', ({ params: { number = '' } }) =>
    pictureReply(drawSamplePicture(number) ?? drawStorefront('', number)),
  );
}

function pictureReply(drawing: string | undefined): Reply {
  if (!drawing) return notFound('没有这张图片');
  const reply = textReply(drawing, 'image/svg+xml');
  reply.headers['Cache-Control'] = 'max-age=86400';
  return reply;
}
