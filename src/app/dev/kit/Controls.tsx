import { Button } from '../../../components/controls/Button';
import { Column, Part, Piece } from './Piece';

export const Controls = () => (
  <Part>
    <Column title="Buttons">
      <Piece name="Button" use="the one thing to do next" not="twice on a screen">
        <Button label="提交" />
      </Piece>
    </Column>
  </Part>
);
