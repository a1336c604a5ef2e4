export { PortfolioHoldings } from './portfolio-holdings';
export { PerformanceOverTime } from './performance-over-time';
export { RecentInvestmentTransactions } from './investment-activity';
