import { render, screen } from '@testing-library/react';
import { BranchSalePrice } from '#/components/goods/BranchSalePrice';
import { answerWith, bindPlainSession } from '#test/wire';

test('other goods never show the price of those before them', async () => {
  bindPlainSession();
  answerWith(({ url }) =>
    url.includes('itemNum/7') ? { body: { code: 0, content: { itemSalePrice: 9.5 } } } : { status: 500 },
  );
  const { rerender } = render(<BranchSalePrice itemNum={7} itemUnit="箱" />);
  await screen.findByText('标准售价：¥9.50/箱');
  rerender(<BranchSalePrice itemNum={8} itemUnit="个" />);
  await screen.findByText('标准售价：¥---/个');
});
