import type { TextGroup } from '../textGroup.ts';

/** Pipes with fittings. */
export const fit = {
  elbow90LR: { tr: 'Boru – dirsek 90° LR (R = 1,5D)', en: 'Pipe – 90° elbow LR (R = 1.5D)' },
  elbow90SR: { tr: 'Boru – dirsek 90° SR (R = 1D)', en: 'Pipe – 90° elbow SR (R = 1D)' },
  elbow45: { tr: 'Boru – dirsek 45°', en: 'Pipe – 45° elbow' },
  reducerCon: { tr: 'Boru – redüksiyon (konsantrik)', en: 'Pipe – concentric reducer' },
  reducerEcc: { tr: 'Boru – redüksiyon (eksantrik)', en: 'Pipe – eccentric reducer' },
  flangeWN: { tr: 'Boru – kaynak boyunlu flanş (WN)', en: 'Pipe – weld neck flange (WN)' },
  flangeSO: { tr: 'Boru – slip-on flanş (SO)', en: 'Pipe – slip-on flange (SO)' },
  cap: { tr: 'Boru – kep', en: 'Pipe – cap' },
  teeEqual: { tr: 'Boru – eşit T', en: 'Pipe – equal tee' },
  teeReducing: { tr: 'Boru – redüksiyonlu T', en: 'Pipe – reducing tee' },
  weldolet: { tr: 'Boru – weldolet', en: 'Pipe – weldolet' },
  sockolet: { tr: 'Boru – sockolet', en: 'Pipe – sockolet' },
  pipeThroughPlate: { tr: 'Boru – levha (levhadan geçen)', en: 'Pipe – plate (through)' },
  pipeOnPlate: { tr: 'Boru – levha (levhaya oturan)', en: 'Pipe – plate (set on)' },
  pad: { tr: 'Takviye pedi (dal + ped)', en: 'Reinforcing pad (branch + pad)' },
  socketCoupling: { tr: 'Boru – soket manşon', en: 'Pipe – socket coupling' },
  socketFlange: { tr: 'Boru – soket kaynaklı flanş (SW)', en: 'Pipe – socket weld flange (SW)' },
} satisfies TextGroup;
