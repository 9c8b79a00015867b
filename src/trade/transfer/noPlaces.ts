/** Where a new transfer goes to and comes from, before anybody has chosen. */
export const noPlaces = {
  branchNum: 0,
  branchName: '',
  outBranchNum: 0,
  outBranchName: '',
  storehouseNum: 0,
  storehouseName: '',
};
