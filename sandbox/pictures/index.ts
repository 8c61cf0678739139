import type { Platform } from '../core/Platform';
import { notFound, text, type Reply } from '../core/replies';
import { drawBankCard } from './bankCard';
import { banners, drawBanner } from './banner';
import { documents } from './documents';
import { drawSubject } from './draw';
import { drawPerson } from './people';
import { counter, interior, storefront } from './rooms';
import { drawSample } from './samples';

const drawers: Record<string, (name: string) => string | undefined> = {
  people: (name) => drawPerson(name),
  male: (name) => drawPerson(name, 'male'),
  female: (name) => drawPerson(name, 'female'),
  storefront,
  interior,
  counter,
  documents: (name) => documents[name],
  bankCard: drawBankCard,
  banner: (name) => banners[name] && drawBanner(banners[name]),
};

/** The object storage's pictures, drawn as they are asked for. */
export function endpoints(platform: Platform): void {
  platform.route('GET /pictures/:kind/:name.svg', ({ params: { kind = '', name = '' } }) =>
    picture(drawers[kind] ? drawers[kind](name) : drawSubject(kind, name)),
  );

  // For the app's samples, and for shops without a picture: a front that bears no name.
  platform.route('GET /game-avatar/:number.jpeg', ({ params: { number = '' } }) =>
    picture(drawSample(number) ?? storefront('', number)),
  );
}

function picture(drawing: string | undefined): Reply {
  if (!drawing) return notFound('没有这张图片');
  const reply = text(drawing, 'image/svg+xml');
  reply.headers['Cache-Control'] = 'max-age=86400';
  return reply;
}
