// Each handler runs alone and sees nothing of this file, so that what they share is loaded inside them.

onRecordCreateRequest((e) => require(`${__hooks}/storeDrawing.js`)(e), 'drawings');
onRecordUpdateRequest((e) => require(`${__hooks}/storeDrawing.js`)(e), 'drawings');
