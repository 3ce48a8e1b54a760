// The collections of the drawing library: the one description of them. "import-comments.json" and "import-chat.json"
// repeat parts of it for administrators who add them in the panel.

migrate(
  (app) => {
    const USERS = '_pb_users_auth_';
    const MB = 1024 * 1024;

    const signedIn = '@request.auth.id != ""';
    const isAdmin = '@request.auth.role = "admin"';
    const mayWrite = `(@request.auth.role = "editor" || ${isAdmin})`;
    const isMine = (field) => `(${signedIn} && ${field} = @request.auth.id)`;

    const user = (name, more) => ({ name, type: 'relation', collectionId: USERS, maxSelect: 1, ...more });
    const drawing = (more) => ({
      name: 'drawing',
      type: 'relation',
      collectionId: 'library_drawings',
      maxSelect: 1,
      cascadeDelete: true,
      ...more,
    });
    const document = { name: 'vnl', type: 'file', maxSelect: 1, maxSize: 50 * MB, required: true };
    const thumbnail = { name: 'thumb', type: 'file', maxSelect: 1, maxSize: 5 * MB, mimeTypes: ['image/png'] };
    const created = { name: 'created', type: 'autodate', onCreate: true };
    const updated = { name: 'updated', type: 'autodate', onCreate: true, onUpdate: true };

    const collections = [
      {
        id: USERS,
        name: 'users',
        type: 'auth',
        listRule: `id = @request.auth.id || ${isAdmin}`,
        viewRule: signedIn,
        // Anybody may sign up, as an editor. Null closes it.
        createRule: '@request.body.role = "editor"',
        updateRule: 'id = @request.auth.id && @request.body.role:isset = false',
        deleteRule: null,
        fields: [
          { name: 'username', type: 'text', max: 100, pattern: '^[^@\\s]*$' },
          { name: 'name', type: 'text', max: 255 },
          { name: 'role', type: 'select', maxSelect: 1, values: ['admin', 'editor', 'viewer'] },
        ],
        indexes: ["CREATE UNIQUE INDEX `idx_users_username` ON `users` (`username`) WHERE `username` != ''"],
        passwordAuth: { enabled: true, identityFields: ['email', 'username'] },
      },
      {
        id: 'library_drawings',
        name: 'drawings',
        type: 'base',
        listRule: signedIn,
        viewRule: signedIn,
        createRule: `${mayWrite} && owner = @request.auth.id`,
        updateRule: `${mayWrite} && (owner = @request.auth.id || ${isAdmin}) && deleted = false && @request.body.owner:isset = false`,
        deleteRule: null, // it is only marked as deleted
        fields: [
          { name: 'title', type: 'text', max: 500 },
          { name: 'tags', type: 'json', maxSize: 100_000 },
          { name: 'standard', type: 'select', maxSelect: 1, values: ['ISO', 'AWS'] },
          document,
          thumbnail,
          user('owner'),
          user('updatedBy'),
          { name: 'deleted', type: 'bool' },
          created,
          updated,
        ],
        indexes: ['CREATE INDEX `idx_drawings_updated` ON `drawings` (`deleted`, `updated`)'],
      },
      {
        id: 'library_revisions',
        name: 'revisions',
        type: 'base',
        listRule: signedIn,
        viewRule: signedIn,
        // Only the server itself writes them.
        createRule: null,
        updateRule: null,
        deleteRule: null,
        fields: [
          drawing({ required: true }),
          { name: 'rev', type: 'number', onlyInt: true, min: 1 },
          user('editedBy'),
          { name: 'note', type: 'text', max: 2000 },
          document,
          created,
        ],
        indexes: ['CREATE UNIQUE INDEX `idx_revisions_rev` ON `revisions` (`drawing`, `rev`)'],
      },
      {
        id: 'library_favorites',
        name: 'favorites',
        type: 'base',
        listRule: isMine('user'),
        viewRule: isMine('user'),
        createRule: isMine('user'),
        updateRule: null,
        deleteRule: isMine('user'),
        fields: [user('user', { required: true, cascadeDelete: true }), drawing({ required: true }), created],
        indexes: ['CREATE UNIQUE INDEX `idx_favorites_drawing` ON `favorites` (`user`, `drawing`)'],
      },
      {
        id: 'library_templates',
        name: 'templates',
        type: 'base',
        listRule: '',
        viewRule: '',
        createRule: isAdmin,
        updateRule: isAdmin,
        deleteRule: isAdmin,
        fields: [
          { name: 'title', type: 'text', max: 500, required: true },
          { name: 'category', type: 'text', max: 200 },
          { name: 'description', type: 'text', max: 2000 },
          document,
          thumbnail,
          created,
          updated,
        ],
      },
      {
        id: 'library_comments',
        name: 'comments',
        type: 'base',
        listRule: signedIn,
        viewRule: signedIn,
        createRule: isMine('author'),
        updateRule: null,
        deleteRule: `${isMine('author')} || ${isAdmin}`,
        fields: [
          drawing({ required: true }),
          user('author'),
          { name: 'text', type: 'text', max: 2000, required: true },
          created,
        ],
        indexes: ['CREATE INDEX `idx_comments_drawing` ON `comments` (`drawing`, `created`)'],
      },
      {
        id: 'library_notifications',
        name: 'notifications',
        type: 'base',
        listRule: isMine('user'),
        viewRule: isMine('user'),
        createRule: isMine('actor'),
        updateRule: `${isMine('user')} && @request.body.user:isset = false`,
        deleteRule: isMine('user'),
        fields: [
          user('user', { required: true, cascadeDelete: true }),
          user('actor', { required: true, cascadeDelete: true }),
          { name: 'kind', type: 'select', maxSelect: 1, values: ['comment', 'reply'] },
          drawing(),
          {
            name: 'comment',
            type: 'relation',
            collectionId: 'library_comments',
            maxSelect: 1,
            cascadeDelete: true,
          },
          { name: 'text', type: 'text', max: 300 },
          { name: 'read', type: 'bool' },
          created,
        ],
        indexes: ['CREATE INDEX `idx_notifications_user` ON `notifications` (`user`, `read`, `created`)'],
      },
      {
        id: 'library_chat_messages',
        name: 'chat_messages',
        type: 'base',
        listRule: signedIn,
        viewRule: signedIn,
        createRule: isMine('author'),
        updateRule: null,
        deleteRule: `${isMine('author')} || ${isAdmin}`,
        fields: [
          { name: 'channel', type: 'text', max: 40, required: true },
          user('author'),
          { name: 'text', type: 'text', max: 2000 },
          drawing({ name: 'drawings', maxSelect: 5, cascadeDelete: false }),
          {
            name: 'image',
            type: 'file',
            maxSelect: 1,
            maxSize: 5 * MB,
            mimeTypes: ['image/png', 'image/jpeg', 'image/webp'],
          },
          created,
        ],
        indexes: ['CREATE INDEX `idx_chat_channel` ON `chat_messages` (`channel`, `created`)'],
      },
      {
        id: 'library_releases',
        name: 'releases',
        type: 'base',
        listRule: '',
        viewRule: '',
        createRule: null,
        updateRule: null,
        deleteRule: null,
        fields: [
          { name: 'version', type: 'text', max: 50, required: true },
          { name: 'notes', type: 'text', max: 10_000 },
          { name: 'url', type: 'url' },
          { name: 'file', type: 'file', maxSelect: 1, maxSize: 500 * MB },
          { name: 'mandatory', type: 'bool' },
          created,
        ],
      },
      {
        id: 'library_installs',
        name: 'installs',
        type: 'base',
        listRule: isAdmin,
        viewRule: isAdmin,
        createRule: '',
        updateRule: '', // a hook asks for the secret
        deleteRule: null,
        fields: [
          { name: 'installId', type: 'text', max: 100, required: true },
          { name: 'version', type: 'text', max: 50 },
          { name: 'os', type: 'text', max: 100 },
          { name: 'packaged', type: 'bool' },
          { name: 'locale', type: 'text', max: 50 },
          { name: 'firstSeen', type: 'date' },
          { name: 'lastSeen', type: 'date' },
          { name: 'opens', type: 'number' },
          { name: 'demo', type: 'bool' },
          { name: 'activeDays', type: 'json', maxSize: 10_000 },
          { name: 'secret', type: 'password', min: 32, required: true },
          created,
          updated,
        ],
        indexes: ['CREATE INDEX `idx_installs_seen` ON `installs` (`lastSeen`)'],
      },
      {
        id: 'library_error_reports',
        name: 'error_reports',
        type: 'base',
        listRule: isAdmin,
        viewRule: isAdmin,
        createRule: '',
        updateRule: null,
        deleteRule: null,
        fields: [
          { name: 'installId', type: 'text', max: 100 },
          { name: 'version', type: 'text', max: 50 },
          { name: 'process', type: 'text', max: 20 },
          { name: 'message', type: 'text', max: 1000 },
          { name: 'stack', type: 'text', max: 5000 },
          { name: 'view', type: 'text', max: 100 },
          { name: 'count', type: 'number', min: 1 },
          { name: 'fingerprint', type: 'text', max: 50 },
          { name: 'firstAt', type: 'date' },
          { name: 'lastAt', type: 'date' },
          created,
        ],
        indexes: ['CREATE INDEX `idx_error_reports_last` ON `error_reports` (`lastAt`)'],
      },
    ];
    app.importCollections(collections, false);
  },
  // What users have stored stays: only the panel deletes collections.
  () => {},
);
