// Only the installation that has made a record changes it: it knows the secret, of which the server keeps a hash.
onRecordUpdateRequest((e) => {
  const { secret } = e.requestInfo().body;
  if (!e.record.original().getRaw('secret').validate(secret)) throw new NotFoundError();
  e.next();
}, 'installs');
