import type { Reply, ResponseEnvelope } from '#/services/http/reply';

export interface RequestOptions {
  params?: object;
  headers?: Record<string, string>;
  timeout?: number;
}

export interface HttpClient {
  get<Body = ResponseEnvelope>(path: string, options?: RequestOptions): Promise<Reply<Body>>;
  delete<Body = ResponseEnvelope>(path: string, options?: RequestOptions): Promise<Reply<Body>>;
  post<Body = ResponseEnvelope>(path: string, body?: unknown, options?: RequestOptions): Promise<Reply<Body>>;
  patch<Body = ResponseEnvelope>(path: string, body?: unknown, options?: RequestOptions): Promise<Reply<Body>>;
}

export declare const request: HttpClient;
