import { useState } from 'react';
import { SMSCode } from '#/components/button/SMSCode';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { Modal } from '#/components/overlay/Modal';
import { CaptchaDialog } from '#/screens/user/CaptchaDialog';
import { $t } from '#/services/text/intl';
import { isMobile } from '#/services/user/phone';
import { userSMSSend } from '#/services/user/userCenterService';

interface Props {
  value: string;
  onChangeText: (code: string) => void;
  /** The phone that receives the code. */
  phone: string;
  /** Accepts numbers of any form. */
  anyPhone?: boolean;
}

/** The row for the code of a short message. The code is sent after the user has typed the text of a picture. */
export function CodeItem({ phone, anyPhone = false, ...field }: Props) {
  const [timing, setTiming] = useState(false);
  const [isAsking, setAsking] = useState(false);
  const { run: send } = useRequest(userSMSSend, { onSuccess: () => setTiming(true) });

  const ask = () => {
    if (anyPhone || isMobile(phone)) setAsking(true);
    else Modal.error($t({ defaultMessage: '手机号格式不正确' }));
  };
  return (
    <>
      <InputItem
        title={$t({ defaultMessage: '验证码' })}
        placeholder={$t({ defaultMessage: '输入验证码' })}
        {...field}
        extra={<SMSCode onClick={ask} timing={timing} onTimingEnd={() => setTiming(false)} duration={60} />}
      />
      {isAsking && (
        <CaptchaDialog
          phone={phone}
          onSubmit={(code) => void send({ phone, code })}
          onClosed={() => setAsking(false)}
        />
      )}
    </>
  );
}
