import { notice } from '#/components/overlay/ask';
import { draftOf } from '#/documents/documentStore';
import type { DocumentCheck } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';
import { zorvaneInfoConfirmSlice, zorvaneSelectGoodsSlice } from '#/trade/mall/mallDrafts';

type Notice = keyof typeof zorvaneInfoConfirmSlice.initialState;

/** A check that shows a notice before a step, until the user switches the notice off. */
export const tells =
  <Now>(name: Notice, applies: (now: Now) => boolean, text: () => string): DocumentCheck<Now, void> =>
  async (now) => {
    const silenced = draftOf(zorvaneInfoConfirmSlice);
    if (!applies(now) || silenced.get()[name]) return true;
    const answer = await notice(text());
    if (answer === 'never') silenced.set({ ...silenced.get(), [name]: true });
    return !!answer;
  };

/** Shows a notice when goods are added to the library, until the user switches it off. */
export async function tellAboutDelay(): Promise<void> {
  const silenced = draftOf(zorvaneSelectGoodsSlice);
  if (silenced.get().isInfo) return;
  const text = $t({ defaultMessage: '从Tamblo零售同步商品信息可能会有延迟，如果商品信息未同步，请稍后重试。' });
  const answer = await notice(text, { title: $t({ defaultMessage: '使用须知' }) });
  if (answer === 'never') silenced.dispatch(zorvaneSelectGoodsSlice.actions.setSelectGoodsInfo(true));
}
