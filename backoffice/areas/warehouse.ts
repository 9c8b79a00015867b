import { area, takes } from '../area';

/** The distribution centre's own system. */
const drivers = area({
  prefix: '/vireon-wms/v1/wms/std/carTask/',
  payload: 'data',
  calls: {
    'POST listUserManagement': takes(['dcBranchNum', 'systemBookCode', 'userType=驾驶员'], ({ body }, world) =>
      world.drivers
        .filter(({ dcBranchNum }) => dcBranchNum === Number(body.dcBranchNum))
        .map(({ userNum, personnelName }) => ({ userNum, personnelName })),
    ),
  },
});

/** Returns the centre that supplies a branch. */
const centres = area({
  prefix: '/vireon-center/center/base/quorix.vio.branchgroup.',
  payload: 'data',
  calls: {
    'GET readtransferbranch': takes(['branch_num'], ({ query }, world) => {
      const branch = world.branches.find(({ branchNum }) => branchNum === Number(query.branch_num));
      return branch && { branch_num: branch.centerBranchNum };
    }),
  },
});

export const warehouse = [drivers, centres];
