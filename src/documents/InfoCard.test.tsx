import { render, screen } from '@testing-library/react';
import { InfoCard } from '#/documents/InfoCard';

test('a fact without a value says so; a zero is one', () => {
  render(
    <InfoCard
      facts={[
        ['备注', ''],
        ['司机', undefined],
        ['件数', 0],
      ]}
    />,
  );
  const values = ['备注', '司机', '件数'].map((label) => screen.getByText(label).parentElement!.textContent);
  expect(values).toEqual(['备注--', '司机--', '件数0']);
});
