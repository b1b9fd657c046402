-- The roles that the hosted service has, and the one under which the REST paths work.
create extension if not exists pgcrypto;
create role anon nologin;
create role authenticated nologin;
create role service_role nologin bypassrls;
create role rest_server nologin;
