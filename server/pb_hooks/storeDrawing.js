/**
 * Stores a drawing together with its revision: both or none. When it has changed since the user read it ("baseUpdated"),
 * it stays as it is, and the answer is 409 with the time of that change.
 */
module.exports = function storeDrawing(e) {
  const { baseUpdated, revNote } = e.requestInfo().body;
  const files = e.record.getUnsavedFiles('vnl');
  const editor = e.auth && e.auth.collection().name === 'users' ? e.auth.id : '';
  const app = e.app;
  let changedAt = '';

  try {
    app.runInTransaction((inside) => {
      if (baseUpdated) {
        const stored = inside.findRecordById('drawings', e.record.id).getString('updated');
        if (stored !== baseUpdated) {
          changedAt = stored;
          return;
        }
      }
      if (editor) e.record.set('updatedBy', editor);
      e.app = inside;
      e.next();
      if (files.length === 0) return; // deleted or restored, not drawn
      const last = inside.findRecordsByFilter('revisions', 'drawing = {:id}', '-rev', 1, 0, { id: e.record.id })[0];
      const revision = new Record(inside.findCollectionByNameOrId('revisions'));
      revision.set('drawing', e.record.id);
      revision.set('rev', last ? last.getInt('rev') + 1 : 1);
      revision.set('editedBy', editor);
      revision.set('note', revNote || '');
      revision.set('vnl', files[0]);
      inside.save(revision);
    });
  } finally {
    e.app = app;
  }

  // Outside the transaction, which would hide what kind of error it is. Only a ValidationError keeps its text.
  if (changedAt)
    throw new ApiError(409, 'The drawing has changed.', { updated: new ValidationError('changed', changedAt) });
};
