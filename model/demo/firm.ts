// The firm, the people and the welders of the example. Their names stay as they are in every language.

export const DEMO_COMPANY = 'Örnek Mühendislik A.Ş.';
export const DEMO_CLIENT = 'Demo Rafineri İşletmesi';
export const DEMO_NDT_COMPANY = 'Örnek NDT Hizmetleri';
export const DEMO_LAB = 'Örnek Malzeme Test Laboratuvarı';
export const DEMO_BODY = 'Örnek Belgelendirme Kuruluşu';
export const DEMO_MAIN_PROJECT = 'Demo Rafineri Projesi';

/** The user of the demo, a welding engineer. */
export const DEMO_PERSON = 'Orvesh Dalvek';
/** The client's signer. */
export const DEMO_PERSON_B = 'Kalite Mühendisi B';
/** Other users of the drawing library. */
export const DEMO_USER_A = 'Kaynak Mühendisi · İzmir';
export const DEMO_USER_B = 'NDT Uzmanı · Kocaeli';

/** The welders' stamps; OV is `DEMO_PERSON`. */
export const WELDER = { A: 'K-01', OV: 'K-02', B: 'K-03', C: 'K-04', D: 'K-05', E: 'K-06' } as const;
export type WelderKey = keyof typeof WELDER;
