import { Component, computed, signal } from '@angular/core';
import type { Profession, ProfessionalProfile } from '../../../contract/profiles.ts';
import { addressKind } from '../../shared/core/address-kind';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';
import { RoutePage } from '../../shared/page/route-page';
import { hasKnowledge, KnowledgeList } from './knowledge-list';
import { OffersList } from './offers-list';
import { profileRoutes } from './profile-guard';
import { ReviewedProfilePage } from './reviewed-profile';

/** What they are, and what their work is counted in. */
const kinds: Record<Profession, { type: string; services: string; work: [one: string, many: string] }> = {
  attorney: { type: 'Attorney', services: 'PRACTICE AREAS', work: ['Case', 'Cases'] },
  financialadvisor: { type: 'Financial Advisor', services: 'SERVICES', work: ['Plan', 'Plans'] },
  insurance: { type: 'Insurance Agent', services: 'INSURANCE OFFERED', work: ['Transaction', 'Transactions'] },
  mortgagebroker: { type: 'Mortgage Broker', services: 'LOANS', work: ['Transaction', 'Transactions'] },
  realestateagent: { type: 'Real Estate Agent', services: 'SERVICES', work: ['Transaction', 'Transactions'] },
};

const leastYears = 5;
const teamAtFirst = 2;

/** An attorney, advisor, agent or broker. */
@Component({
  selector: 'professional-profile',
  imports: [Avatar, KnowledgeList, OffersList, ReviewedProfilePage, TouchGestures],
  templateUrl: 'professional-page.html',
  styleUrl: 'professional-page.scss',
})
export class ProfessionalPage extends RoutePage<ProfessionalProfile> {
  protected readonly kind = computed(() => kinds[this.data().type]);
  protected readonly allTeamVisible = signal(false);
  protected readonly team = computed(() => this.data().team.slice(0, this.allTeamVisible() ? undefined : teamAtFirst));
  protected readonly years = computed(() => {
    const { years } = this.data().experience;
    return years >= leastYears ? years : 0;
  });
  protected readonly tells = computed(
    () => this.years() > 0 || this.data().experience.transactions > 0 || hasKnowledge(this.data()),
  );

  /** Who sells car insurance is compared on a page of ours. */
  protected readonly quotes_address = '/cheap-car-insurance';
  protected readonly quotes = computed(
    () => this.data().policies.includes('Car Insurance') && addressKind(this.quotes_address) === 'page',
  );

  protected viewAllTeamMembers(): void {
    this.allTeamVisible.set(true);
  }
}

export const profileModule = profileRoutes(ProfessionalPage);
