/** True in builds that run against the sandbox: they carry the emulated phone and open pages by address. */
declare const SANDBOX: boolean;
