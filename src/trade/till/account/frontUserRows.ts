import { type FormGroup, picked } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { FrontUserDraft } from '#/trade/till/account/frontUserKind';
import { pickBranchGroups, pickPosRole, pickRetailBranches } from '#/trade/till/retailPickers';

/** Fields for the cashier and the branch. `onBranch` is called when a branch is chosen. */
export const personRows = (
  draft: FrontUserDraft,
  onBranch: (branchNum: number) => void,
): FormGroup<FrontUserDraft> => ({
  rows: [
    {
      type: 'choice',
      title: $t({ defaultMessage: '所属门店' }),
      required: true,
      text: draft.branch.branch_name || undefined,
      async open() {
        const value = draft.branch.branch_num ? [draft.branch] : [];
        const chosen = await pickRetailBranches({ value, multiple: false });
        if (!chosen) return undefined;
        const [branch] = chosen;
        if (branch) onBranch(branch.branch_num);
        // Clears the role, as roles depend on the branch.
        return () => ({
          system_role: undefined,
          ...(branch && { branch: { branch_num: branch.branch_num, branch_name: branch.branch_name } }),
        });
      },
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '用户名' }),
      placeholder: $t({ defaultMessage: '输入用户名' }),
      field: 'app_user_code',
      required: true,
      maxLength: 50,
      asTyped: true,
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '显示名称' }),
      placeholder: $t({ defaultMessage: '输入名称' }),
      field: 'app_user_name',
      required: true,
      maxLength: 50,
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '前台密码' }),
      placeholder:
        draft.app_user_num === undefined
          ? $t({ defaultMessage: '输入前台密码' })
          : $t({ defaultMessage: '不修改则留空' }),
      field: 'typed',
      required: draft.app_user_num === undefined,
      masked: 'foreign',
      selectsOnFocus: true,
      maxLength: 50,
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '前台角色' }),
      required: true,
      text: draft.system_role?.system_role_name,
      open: () =>
        picked(
          pickPosRole({
            value: draft.system_role ? [draft.system_role] : [],
            multiple: false,
            branch_num: draft.branch.branch_num,
          }),
          (_, [role]) => ({ system_role: role }),
        ),
    },
    { type: 'switch', title: $t({ defaultMessage: '启用', description: 'state' }), field: 'app_user_enable' },
    {
      type: 'choice',
      title: $t({ defaultMessage: '门店分组' }),
      text: (draft.branch_groups ?? []).map(({ branch_group_name }) => branch_group_name).join() || undefined,
      open: () =>
        picked(pickBranchGroups({ value: draft.branch_groups ?? [] }), (_, branch_groups) => ({ branch_groups })),
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '授权卡号' }),
      placeholder: $t({ defaultMessage: '输入卡号' }),
      field: 'app_user_authorize_card',
      maxLength: 50,
      asTyped: true,
    },
  ],
});

/**
 * Fields for discounts and terminal rights of the cashier. A discount limit of 0 means no limit, so it must be typed:
 * an emptied field keeps the old limit.
 */
export const cashierLimitRows = ({ mode }: FrontUserDraft): FormGroup<FrontUserDraft> => ({
  rows: [
    {
      type: 'options',
      title: $t({ defaultMessage: '最大经理折扣' }),
      field: 'mode',
      options: [
        { value: 1, label: $t({ defaultMessage: '折扣金额' }) },
        { value: 2, label: $t({ defaultMessage: '折扣率' }) },
      ],
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '最大经理折扣金额' }),
      field: 'user_max_discount',
      emptyAs: 'before',
      visible: mode === 1,
      follow: (_, user_max_discount) => ({ user_max_discount, user_max_discount_rate: 0 }),
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '最大经理折扣率' }),
      help: $t({ defaultMessage: '顾客支付原价的比例，例如八折填写0.8' }),
      field: 'user_max_discount_rate',
      emptyAs: 'before',
      visible: mode === 2,
      follow: (_, user_max_discount_rate) => ({ user_max_discount_rate, user_max_discount: 0 }),
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '最大手改折扣率' }),
      field: 'app_user_max_hand_discount',
      emptyAs: 'before',
      help: $t({ defaultMessage: '顾客支付原价的比例，例如八折填写0.8' }),
    },
    { type: 'number', title: $t({ defaultMessage: '最大挂单数' }), field: 'user_max_order_number', precision: 0 },
    { type: 'switch', title: $t({ defaultMessage: '允许登录触摸屏销售终端' }), field: 'touch_posuser' },
  ],
});
