// Each handler runs alone and sees nothing of this file, so that what they share is loaded inside them.

onRecordCreateRequest((e) => require(`${__hooks}/storeDrawing.js`)(e), 'drawings');
onRecordUpdateRequest((e) => require(`${__hooks}/storeDrawing.js`)(e), 'drawings');

// Trivane asks whether this folder is in its place: without it drawings have no revisions, and the last save wins.
routerAdd('GET', '/api/library-hooks', (e) => e.noContent(204));
