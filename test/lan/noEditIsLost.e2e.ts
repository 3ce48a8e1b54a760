/*
 * Plays a site through for one seed after another and expects `faultsOf` to find nothing. The
 * failing seed is named in the message, so that it can be run alone. Each site is ended even when
 * its check fails, before the next one opens.
 */
import { expect, test, vi } from 'vitest';
import { generateServerCert } from '#backend/lan/wire/serverCert.ts';
import { useStore } from '#ui/drawing/store.ts';
import { faultsOf } from './site/rules.ts';
import { Site } from './site/Site.ts';

// Everybody has signed in already, and no password is asked for.
vi.mock('#backend/lan/accounts/passwords.ts', () => ({ hashPassword: async () => '' }));
useStore.setState({ showToast: () => {} });

/** The first seed and how many, for a longer search. */
const [first = 0, count = 100] = (process.env.TRIVANE_SEEDS ?? '').split(' ').filter(Boolean).map(Number);
/**
 * Seeds for each test. With `TRIVANE_SEEDS="40 30"` there are two tests, from 40 and from 60 on,
 * and the second stops after 69.
 */
const AT_ONCE = 20;

test.each(Array.from({ length: Math.ceil(count / AT_ONCE) }, (_, place) => first + place * AT_ONCE))(
  'no edit is lost, whatever the network does and in whatever order things happen: from seed %i on',
  async (start) => {
    for (let seed = start; seed < Math.min(start + AT_ONCE, first + count); seed++) {
      const site = await Site.open(seed);
      try {
        await site.run(150);
        expect(await faultsOf(site), `seed ${seed}`).toEqual([]);
      } finally {
        await site.end();
      }
    }
  },
);

test('nor is it over the real network', async () => {
  const cert = generateServerCert('Sunucu');
  for (let seed = 0; seed < 5; seed++) {
    const site = await Site.open(seed, cert);
    try {
      await site.run(150);
      expect(await faultsOf(site), `seed ${seed}`).toEqual([]);
    } finally {
      await site.end();
    }
  }
});
