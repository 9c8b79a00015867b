import { useRequest } from '#/components/hooks/useRequest';
import { Page } from '#/components/page/Page';
import { updateBase64Images } from '#/services/documents/images';
import { getSession } from '#/services/session/session';
import { SignaturePad } from '#/trade/transfer/in/SignaturePad';

interface Props {
  /** The signed transfer-in orders. */
  orderFids: readonly string[];
  branchNum: number;
  onSigned: () => void;
}

/** Takes and stores the signature for received goods. */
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
