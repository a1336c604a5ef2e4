/*
 * Prepares a writer's profile for its template. Every value is computed from the route's data, so
 * a new profile updates them all together. The many lists in the profile are brought into one
 * common shape of titled sections, and those without lines are dropped.
 */
import { Component, computed } from '@angular/core';
import type { AuthorProfile, DatedEntry } from '../../../contract/profiles.ts';
import { addressKind } from '../../shared/core/address-kind';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { ngTruncate } from '../../shared/display/truncate/ng-truncate';
import { OutsideVideo } from '../../shared/outside/video';
import { RoutePage } from '../../shared/page/route-page';
import { DateToText } from '../../shared/util/dates';
import { counted } from '../../shared/util/numbers';
import { PersonProfilePage } from './person-profile';
import { profileRoutes } from './profile-guard';
import { ProfileRows } from './profile-rows';
import { nameWithS, workSample, writerName } from './work-sample';

/**
 * The common shape that lets the template treat all sections alike.
 */
interface Section {
  title: string;
  lines: { name: string; more?: string }[];
}

/**
 * For entries with nothing but a name, so `more` stays unset.
 */
const plain = (title: string, lines: readonly string[]): Section => ({ title, lines: lines.map((name) => ({ name })) });

/** Entries with their month and year. */
const dated = (title: string, entries: readonly DatedEntry[]): Section => ({
  title,
  lines: entries.map(({ name, date, description }) => ({
    name,
    more: [DateToText(date, { shortM: true, noDate: true }), description].filter(Boolean).join(' · '),
  })),
});

/** The profile of one of our writers. */
@Component({
  selector: 'author-profile',
  imports: [ngTruncate, OutsideVideo, PersonProfilePage, ProfileRows, TouchGestures],
  templateUrl: 'author-page.html',
  styleUrl: 'author-page.scss',
})
export class AuthorPage extends RoutePage<AuthorProfile> {
  protected readonly writer = computed(() => writerName(this.data().name));
  protected readonly work_title = computed(() => `${nameWithS(this.data().name)} Work`);
  /**
   * Copies each sample and adds whether its address counts as a page.
   */
  protected readonly work = computed(() =>
    workSample(this.data()).map((sample) => ({ ...sample, is_page: addressKind(sample.permalink) === 'page' })),
  );
  /**
   * Renames the address to `href` and gives a missing title an empty text, so the result always
   * has the field.
   */
  protected readonly others = computed(() =>
    this.data().top_editors.map(({ profile_url: href, title = '', ...editor }) => ({ ...editor, href, title })),
  );
  protected readonly sections = computed(() => {
    const data = this.data();
    const { answers_total: answers } = data;
    // The order here is the order of the sections. Policies and languages are each joined into one
    // line, and their length is tested first: joining an empty list gives an empty text, which
    // would count as a line and keep an empty section past the filter. Without answers, Expertise
    // has no line and goes as well.
    return [
      plain('Specialization', data.policies.length ? [data.policies.join(', ')] : []),
      plain('Education', data.education),
      plain(
        'Credentials',
        data.credentials.map(({ description }) => description),
      ),
      dated('Awards', data.awards),
      dated('Publications', data.publications),
      dated('Achievements', data.achievements),
      plain('Certificates', data.certificates),
      plain('Organizations', data.organizations),
      dated('Courses', data.courses),
      dated('Projects', data.projects),
      plain('Languages', data.languages.length ? [data.languages.join(', ')] : []),
      plain('Expertise', answers ? [`${counted(answers, 'Question')} Answered`] : []),
    ].filter(({ lines }) => lines.length);
  });
}

export const profileModule = profileRoutes(AuthorPage);
