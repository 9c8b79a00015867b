import { forgetPayerCard, recallPayerCard, rememberPayerCard } from '#/trade/payment/payerCard';
import { bindPlainSession } from '#test/wire';

test('the remembered card is shown to its owner alone, and to nobody after a sign-out', async () => {
  const signIn = (draftsOwner: string) => bindPlainSession({ login: { draftsOwner } });
  const card = { bank_name: '工商银行', pay_name: '周敏', pay_bankcard_no: '6222' };
  signIn('10001/1');
  await rememberPayerCard(card);
  expect(await recallPayerCard()).toEqual(card);
  signIn('10001/2');
  expect(await recallPayerCard()).toBeUndefined();
  signIn('10001/1');
  await forgetPayerCard();
  expect(await recallPayerCard()).toBeUndefined();
});
