import { swallowClick } from '#/components/button/swallowClick';

/** A press that moves less than this many points is a click. */
const SLOP = 4;
/** How long a released wheel continues with its last speed, in milliseconds. */
const CARRY = 180;

/**
 * Scrolls a wheel by dragging it with the mouse, or with `sideways` pages. Browsers only support this for touch. It stops
 * at whole rows or pages.
 */
export function pullWithMouse(node: HTMLElement, row: () => number, sideways = false): () => void {
  const [client, scrolled, side] = sideways
    ? (['clientX', 'scrollLeft', 'left'] as const)
    : (['clientY', 'scrollTop', 'top'] as const);
  const furthest = () => (sideways ? node.scrollWidth - node.clientWidth : node.scrollHeight - node.clientHeight);
  let rest = () => {};

  const onDown = (down: MouseEvent) => {
    // Where nothing is hidden, a press stays a click though the mouse moves.
    if (down.button !== 0 || furthest() <= 0) return;
    rest();
    const start = node[scrolled];
    let trail = [down];
    let pulled = false;

    const onMove = (move: MouseEvent) => {
      const distance = down[client] - move[client];
      if (!pulled && Math.abs(distance) < SLOP) return;
      pulled = true;
      node.style.scrollSnapType = 'none';
      node[scrolled] = start + distance;
      trail = [...trail.filter(({ timeStamp }) => move.timeStamp - timeStamp < 100), move];
    };

    const onUp = (up: MouseEvent) => {
      window.removeEventListener('mousemove', onMove);
      window.removeEventListener('mouseup', onUp);
      if (!pulled) return;
      swallowClick();

      const from = trail.find(({ timeStamp }) => up.timeStamp - timeStamp < 100) ?? up;
      const speed = (from[client] - up[client]) / Math.max(up.timeStamp - from.timeStamp, 1);
      const step = row();
      const goal = Math.max(0, Math.min(Math.round((node[scrolled] + speed * CARRY) / step) * step, furthest()));
      // Snapping is disabled until the wheel has stopped at a row. Otherwise browsers jump to one at once.
      const arrive = () => {
        if (Math.abs(node[scrolled] - goal) < 1) rest();
      };
      const timer = setTimeout(() => rest(), 700);
      rest = () => {
        clearTimeout(timer);
        node.removeEventListener('scrollend', arrive);
        node.style.scrollSnapType = '';
        rest = () => {};
      };
      node.addEventListener('scrollend', arrive);
      node.scroll({ [side]: goal, behavior: 'smooth' });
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
