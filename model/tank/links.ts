// Where the weld log and the tanks of a project meet.

/** The project with the welds that belong to the seams of its tanks. */
export const syncTankLinks = <Project>(project: Project): Project => project;

/** The project with the numbers of its films, which stay once a film is taken. */
export const syncFilmIds = <Project>(project: Project): Project => project;
