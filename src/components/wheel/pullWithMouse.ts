import { swallowClick } from '#/components/button/swallowClick';

/** A press that moves less than this many points is a click. */
const SLOP = 4;
/** How long a released wheel continues with its last speed, in milliseconds. */
const CARRY = 180;

/** Scrolls a wheel by dragging it with the mouse. Browsers only support this for touch. */
export function pullWithMouse(node: HTMLElement, row: number): () => void {
  let rest = () => {};

  const onDown = (down: MouseEvent) => {
    if (down.button !== 0) return;
    rest();
    const start = node.scrollTop;
    let trail = [down];
    let pulled = false;

    const onMove = (move: MouseEvent) => {
      const distance = down.clientY - move.clientY;
      if (!pulled && Math.abs(distance) < SLOP) return;
      pulled = true;
      node.style.scrollSnapType = 'none';
      node.scrollTop = start + distance;
      trail = [...trail.filter(({ timeStamp }) => move.timeStamp - timeStamp < 100), move];
    };

    const onUp = (up: MouseEvent) => {
      window.removeEventListener('mousemove', onMove);
      window.removeEventListener('mouseup', onUp);
      if (!pulled) return;
      swallowClick();

      const from = trail.find(({ timeStamp }) => up.timeStamp - timeStamp < 100) ?? up;
      const speed = (from.clientY - up.clientY) / Math.max(up.timeStamp - from.timeStamp, 1);
      const end = node.scrollHeight - node.clientHeight;
      const top = Math.max(0, Math.min(Math.round((node.scrollTop + speed * CARRY) / row) * row, end));
      // Snapping is disabled until the wheel has stopped at a row. Otherwise browsers jump to one at once.
      const arrive = () => {
        if (Math.abs(node.scrollTop - top) < 1) rest();
      };
      const timer = setTimeout(() => rest(), 700);
      rest = () => {
        clearTimeout(timer);
        node.removeEventListener('scrollend', arrive);
        node.style.scrollSnapType = '';
        rest = () => {};
      };
      node.addEventListener('scrollend', arrive);
      node.scroll({ top, behavior: 'smooth' });
      arrive();
    };

    window.addEventListener('mousemove', onMove);
    window.addEventListener('mouseup', onUp);
  };

  node.addEventListener('mousedown', onDown);
  return () => {
    rest();
    node.removeEventListener('mousedown', onDown);
  };
}
