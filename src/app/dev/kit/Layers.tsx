import { Column, Part } from './Piece';

export const Layers = () => (
  <Part>
    <Column title="Layers">{null}</Column>
  </Part>
);
