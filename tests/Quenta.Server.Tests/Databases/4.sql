-- What the last servers with four steps have left.
CREATE TABLE accounts (
    id TEXT PRIMARY KEY,
    email TEXT NOT NULL UNIQUE,
    verified BIGINT NOT NULL,
    name TEXT NOT NULL,
    name_key TEXT NOT NULL UNIQUE,
    password TEXT NOT NULL,
    level TEXT NOT NULL,
    created BIGINT NOT NULL,
    changes BIGINT NOT NULL, size BIGINT NOT NULL DEFAULT 0);
INSERT INTO accounts VALUES('-AzMmA5t9_VCv3Cv','ann@example.org',1,'ann','ann','AQAAAAIAAzRQAAAAEJEpncVqbusrmUCprlxjVCUyw2Qk7Ze9KGeJMumYqrs57fqTA4F/wrYrgmRkfMWWKw==','{"accountId":"","startLevel":0,"tutorialCompleted":false,"plus":0,"melody":4,"rhythm":0,"memory":0,"hearing":0,"theory":0,"total":4}',1798052274789,4,610);
INSERT INTO accounts VALUES('v5RXw-X838QoF2E4','bo@example.org',1,'bo','bo','AQAAAAIAAzRQAAAAEB+/iVs4S2kz1WANAfAUsfLdZLlRraivkXdkz1xiny+B0S7UywjWwhUq2mSepICtSA==','{"accountId":"","startLevel":0,"tutorialCompleted":false,"plus":0,"melody":0,"rhythm":0,"memory":0,"hearing":0,"theory":0,"total":0}',1798052275040,2,0);
CREATE TABLE attempts (
    name TEXT PRIMARY KEY,
    count BIGINT NOT NULL,
    until BIGINT NOT NULL);
INSERT INTO attempts VALUES('login bcab8abd827bdcdde4241c4dbd6459b261bb853faa281af0bbbe50c9354b1e12 127.0.0.1',0,1798094970331);
INSERT INTO attempts VALUES('login 127.0.0.1',0,1798094970331);
INSERT INTO attempts VALUES('login bcab8abd827bdcdde4241c4dbd6459b261bb853faa281af0bbbe50c9354b1e12',0,1798094970331);
CREATE TABLE invites (
    id TEXT PRIMARY KEY,
    account TEXT NOT NULL UNIQUE REFERENCES accounts (id) ON DELETE CASCADE);
INSERT INTO invites VALUES('WMSqG4lIbWOOFOQ1ER4E','-AzMmA5t9_VCv3Cv');
CREATE TABLE letters (
    hash TEXT PRIMARY KEY,
    account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
    email TEXT NOT NULL,
    token TEXT NOT NULL,
    until BIGINT NOT NULL, machine TEXT NOT NULL DEFAULT '');
CREATE TABLE progress (
    account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
    kind TEXT NOT NULL,
    day BIGINT NOT NULL,
    item TEXT NOT NULL,
    body TEXT NOT NULL,
    changed BIGINT NOT NULL,
    PRIMARY KEY (account, kind, day, item));
INSERT INTO progress VALUES('-AzMmA5t9_VCv3Cv','stats',20240304,'False','{"dt":{"Year":2024,"Month":3,"Day":4,"DayOfWeek":1,"Number":20240304,"IsReal":true},"isVg":false,"xp":40,"tm":300.5}',1798052275177);
INSERT INTO progress VALUES('-AzMmA5t9_VCv3Cv','score',0,'False song.12.annotation.0','{"annotationId":"song.12.annotation.0","isVg":false,"score":0,"practice":90,"play":0,"bpm":0,"tBpm":120,"elvl":0,"mem":0,"memp":0,"ear":0,"mst":0,"mstp":0,"ssd":0,"spd":0,"spdp":0,"ssdp":0,"ins":0,"insp":0,"imp":2,"instr":0}',1798052275197);
INSERT INTO progress VALUES('-AzMmA5t9_VCv3Cv','step',20240304,'160 False XP_XP','{"contentId":"XP_XP","isVg":false,"fromPercentage":0,"toPercentage":0,"fromSeries":0,"toSeries":0,"maxSeries":0,"fromScore":0,"toScore":40,"updated":false,"instr":0,"type":160,"typeString":""}',1798052275211);
INSERT INTO progress VALUES('-AzMmA5t9_VCv3Cv','step',20240305,'30 False 小星星','{"contentId":"\u5C0F\u661F\u661F","toPercentage":60,"type":30,"typeString":""}',1798137467543);
CREATE TABLE relations (
    account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
    other TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
    state TEXT NOT NULL,
    since BIGINT NOT NULL,
    PRIMARY KEY (account, other));
INSERT INTO relations VALUES('-AzMmA5t9_VCv3Cv','v5RXw-X838QoF2E4','following',1798052275226);
CREATE TABLE tokens (
    hash TEXT PRIMARY KEY,
    account TEXT NOT NULL REFERENCES accounts (id) ON DELETE CASCADE,
    usable BIGINT NOT NULL,
    synced BIGINT NOT NULL,
    knows BIGINT NOT NULL,
    wrote BIGINT NOT NULL, days TEXT NOT NULL DEFAULT '');
INSERT INTO tokens VALUES('fbf10bd7f19ba5fb93a38e8c46bd2c9717d124ad1b25d737ba354ad1684a4d60','-AzMmA5t9_VCv3Cv',1,1798052275237,3,4,'[{"dt":{"Year":2024,"Month":3,"Day":4,"DayOfWeek":1,"Number":20240304,"IsReal":true},"xp":40,"tm":300.5}]');
INSERT INTO tokens VALUES('a7d9d1e75c9119daca2dfb8ad82c74ac278747f9d015367a58de4830060cfcab','v5RXw-X838QoF2E4',1,0,0,0,'');
INSERT INTO tokens VALUES('1dda2a17ad21c24397a90a1481034657b6c2334b7bf15a8ecf96f9e0ccf82738','v5RXw-X838QoF2E4',1,0,0,2,'');
CREATE TABLE versions (number BIGINT PRIMARY KEY);
INSERT INTO versions VALUES(1);
INSERT INTO versions VALUES(2);
INSERT INTO versions VALUES(3);
INSERT INTO versions VALUES(4);
CREATE INDEX tokens_of_account ON tokens (account);
CREATE INDEX relations_to_other ON relations (other);
