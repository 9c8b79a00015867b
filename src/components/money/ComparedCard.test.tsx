import { render } from '@testing-library/react';
import { ComparedCard } from '#/components/money/ComparedCard';
import { withoutIcons } from '#test/pageText';

test.each([
  [{ value: 5, unit: '元' }, '5.00元环比--环比额5.00元'],
  [{ value: 12.5, prevValue: 10 }, '12.50环比25.00%环比额2.50'],
  [{ value: 8, prevValue: 10, precision: 0 }, '8环比-20.00%环比额-2'],
  [{ value: 5000, prevValue: 4000 }, '5,000.00环比25.00%环比额1,000.00'],
])('%p', (figure, text) => {
  expect(withoutIcons(render(<ComparedCard name="" {...figure} />).container.textContent)).toBe(text);
});
