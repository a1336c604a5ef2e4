import compass from '@phosphor-icons/core/regular/compass.svg';
import house from '@phosphor-icons/core/regular/house-line.svg';
import umbrella from '@phosphor-icons/core/regular/umbrella.svg';
import type { MenuRow } from '../../shared/core/menu';

const row = (label: string, address: string, icon: string): MenuRow => ({
  label,
  address,
  group: 'professionals',
  icon,
});

export const menu: MenuRow[] = [
  row('Financial Advisors', '/financial-advisors', compass),
  row('Insurance Agents', '/insurance-agents', umbrella),
  row('Real Estate Agents', '/real-estate-agents', house),
];
