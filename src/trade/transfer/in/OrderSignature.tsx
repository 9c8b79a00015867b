import { useRequest } from '#/components/hooks/useRequest';
import { Page } from '#/components/page/Page';
import { updateBase64Images } from '#/services/documents/images';
import { getSession } from '#/services/session/session';
import { SignaturePad } from '#/trade/transfer/in/SignaturePad';

interface Props {
  /** The transfer-in orders that the signature is for. */
  orderFids: readonly string[];
  branchNum: number;
  onSigned: () => void;
}

/** Whoever has received the goods signs for them. */
export function OrderSignature({ orderFids, branchNum, onSigned }: Props) {
  const { run } = useRequest(
    (picture: string) =>
      updateBase64Images(picture, {
        refBill: orderFids.join(','),
        branchNum,
        appUserName: getSession().user.userName,
        kind: 'in_order_sign_image',
      }),
    { onSuccess: onSigned },
  );
  return (
    <Page>
      <SignaturePad onChange={(picture) => void run(picture)} />
    </Page>
  );
}
