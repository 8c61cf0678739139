import { KitList } from '../KitList';
import { Column, Part } from './Piece';

export const Lists = () => (
  <Part>
    <Column title="Lists">
      <KitList />
    </Column>
  </Part>
);
